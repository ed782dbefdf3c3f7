/*
 * Tests a typed address rule by rule and returns the message of the first one broken, so the order
 * of the tests decides what the user reads first.
 */
#include "app/Cart/AddressBook/AddressCheck.h"

#include <QRegularExpression>

QString complaintAbout(const Address& address) {
    // Empty counts as right, since either number may be left out.
    const auto isWrong = [](const QString& number, const QString& pattern) {
        return !number.isEmpty() &&
               !QRegularExpression(QRegularExpression::anchoredPattern(pattern)).match(number).hasMatch();
    };
    if (address.shipMan.trimmed().size() < 2) return "姓名不足两位,请重新填写!";
    if (address.addrDetail.size() < 4) return "请详细填写街道地址，不少于4个字!";
    if (address.shipZip.trimmed().size() != 6) return "请填写正确的邮编";
    if (address.shipTel.isEmpty() && address.shipMb.isEmpty()) return "请填写手机号或电话号码";
    if (isWrong(address.shipTel, R"((0\d{2,3}-?)?\d{7,8})")) return "请填写正确的电话号码";
    if (isWrong(address.shipMb, R"(1\d{10})")) return "请填写正确的手机号码";
    if (address.provinceId.isEmpty() || address.cityId.isEmpty()) return "请选择省市区";
    // Null rather than merely empty, because save() tests isNull().
    return {};
}
