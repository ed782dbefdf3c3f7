/*
 * Tests the address book on three levels: the check that words a complaint about an address, the
 * view model that masks a row, and the pages with a server behind them. The page tests sign
 * somebody in, act on the list by the texts that are on the screen, and then look into the
 * server's world for what was stored. The screen alone wouldn't do, because the pages show numbers
 * and streets masked.
 */
#include "app/Cart/AddressBook/AddressCheck.h"
#include "app/Cart/AddressBook/AddressEditController.h"
#include "app/Cart/AddressBook/AddressManagerController.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "standin/StandIn.h"
#include "standin/addresses/Addresses.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace {
class Addresses : public AppTest {
protected:
    static constexpr qint64 lin = standin::People::lin, xu = standin::People::xu;

    // Without parameters the way leads through the user centre, and the flag about its guide is
    // set before that page opens. With parameters the list is opened directly, so that a test can
    // hand them over.
    void openAs(qint64 person, const QVariantMap& parameters = {}) {
        signInAs(person);
        if (!parameters.isEmpty()) return open("sb://AddressManager/AddressManagerController", parameters);
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        tap("收货地址");
    }
    standin::Row usual(qint64 person) { return standin::defaultAddressOf(seller.world(), person); }
};
}

TEST(AddressCheck, NamesTheFirstThingThatIsWrong) {
    // Each case changes one field of an otherwise good address, so a complaint can come from that
    // field alone. The name has three characters, but one once its blanks are gone; 一号楼 is one
    // short of four; 23800001001 has eleven digits but starts with 2. A telephone number is
    // checked although the mobile number is good, and a null complaint means that the address
    // passes.
    const struct {
        QString Address::*field;
        QString value, complaint;
    } cases[] = {{&Address::shipMan, " 林 ", "姓名不足两位,请重新填写!"},
                 {&Address::addrDetail, "一号楼", "请详细填写街道地址，不少于4个字!"},
                 {&Address::shipZip, "20004", "请填写正确的邮编"},
                 {&Address::shipMb, "", "请填写手机号或电话号码"},
                 {&Address::shipMb, "23800001001", "请填写正确的手机号码"},
                 {&Address::shipTel, "0571-123", "请填写正确的电话号码"},
                 {&Address::shipTel, "021-62345678", {}},
                 {&Address::cityId, "", "请选择省市区"}};
    for (const auto& each : cases) {
        const auto address = make<Address>();
        address->shipMan = "林晚晴";
        address->addrDetail = "梧桐路88号";
        address->shipZip = "200040";
        address->shipMb = "13800001001";
        address->provinceId = address->cityId = "1";
        (*address).*each.field = each.value;
        EXPECT_EQ(complaintAbout(*address), each.complaint) << each.value.toStdString();
    }
}

TEST(AddressRow, MasksTheStreetAndKeepsTheQuarter) {
    const auto row = make<AMAddressCellViewModel>();
    row->record = make<Address>();
    row->record->country = "中国";
    row->record->province = "北京";
    row->record->town = "海淀区";
    row->record->quarter = "中关村街道";
    row->record->addrDetail = "青云路7号";
    // The first four characters of the street give way to asterisks, so 青云路7号 leaves just 号. No
    // city was set and the province stands in its place, so 北京 comes twice.
    EXPECT_EQ(row->address(), "中国 北京 北京 海淀区 中关村街道 ****号");
}

TEST_F(Addresses, ANewAddressGoesThroughTheRegionPickerAndIsSentOnce) {
    openAs(xu);
    see("还没有添加过收货地址~");
    tap("新增收货地址");
    type("许一诺");
    type("11位手机号", "1360000");
    type("路名、门牌号、楼层", "青云路7号");
    type("6位邮编", "100080");
    tap("省份");
    for (const char* region : {"北京", "北京市", "海淀区", "中关村街道"})
        tap(region);
    tap("保存");
    seeGo("请填写正确的手机号码");
    EXPECT_TRUE(seller.requests("addCustAddress").isEmpty());

    type("1360000", "13600001012");
    tap("区县");
    tap("西城区");
    dontSee("中关村街道");
    tap("设为默认地址");
    // The place is taken before the first tap, since the second has to land there while the first
    // save is still under way, whatever the button shows by then.
    const QPointF save = onScreen(see("保存")).center();
    withoutWaiting([&] {
        tap(save);
        tap(save);
    });
    see("1360****012");
    EXPECT_EQ(seller.requests("addCustAddress").size(), 1);
    EXPECT_EQ(standin::addressLine(seller.world(), usual(xu)), "北京市西城区青云路7号");
}

TEST_F(Addresses, ALateDetailSparesWhatWasTypedAndAMaskedNumberIsSavedWhole) {
    openAs(lin);
    // The half second keeps the details on their way while the street is typed; when they arrive
    // they must spare that field.
    seller.server.delay = 0.5;
    withoutWaiting([&] {
        tap("林晚晴");
        auto& editor = top<AddressEditController>();
        editor.detailField->becomeFirstResponder();
        type("银杏路1号");
    });
    tap("保存");
    see("修改地址成功");
    EXPECT_EQ(usual(lin).text("street"), "银杏路1号");
    EXPECT_EQ(usual(lin).text("mobile"), "13800001001");
}

TEST_F(Addresses, WhatWasTypedOutlivesALoginThatRunsOut) {
    openAs(lin);
    tap("林晚晴");
    type("林晚晴", "林小晚");
    type("****8弄6号302室", "银杏路1号");
    tap("省份");
    for (const char* region : {"北京", "北京市", "海淀区", "中关村街道"})
        tap(region);
    // Ends the login on the server alone, so the application learns of it from the refused save.
    // The form must survive the new login, and is then saved by a second tap.
    seller.world().run("DELETE FROM sessions");
    tap("保存");
    see("欢迎回来");
    type("密码", standin::credentialsOf(lin).password);
    press(Qt::Key_Return);
    seeGo("欢迎回来");
    see("林小晚");
    see("海淀区");
    tap("保存");
    see("修改地址成功");
    EXPECT_EQ(standin::addressLine(seller.world(), usual(lin)), "北京市海淀区中关村街道银杏路1号");
    EXPECT_EQ(usual(lin).text("mobile"), "13800001001");
}

TEST_F(Addresses, AMaskedFieldThatIsOnlyTouchedKeepsItsValue) {
    openAs(lin);
    tap("林晚晴");
    // The number is touched twice with the street in between, so the focus comes and goes without
    // a key being pressed, and the mask must be there for the third tap.
    for (const char* masked : {"1380****001", "****8弄6号302室", "1380****001"})
        tap(masked);
    tap("保存");
    see("修改地址成功");
    EXPECT_EQ(usual(lin).text("mobile"), "13800001001");
    EXPECT_EQ(usual(lin).text("street"), "梧桐路88弄6号302室");
}

TEST_F(Addresses, TheOpenerHearsOnlyOfItsOwnAddressAndOfAPick) {
    QStringList heard;
    const auto hear = [&](const QString& what) {
        return [&heard, what](const Ref<Address>& address) { heard << what + address->custAddressId; };
    };
    const QString own = usual(lin).text("id");
    openAs(lin, {{"isPicker", true}, {"addressID", own}});
    auto& page = top<AddressManagerController>();
    QObject::connect(&page, &AddressManagerController::picked, hear("select "));
    QObject::connect(&page, &AddressManagerController::changed, hear("update "));
    QObject::connect(&page, &AddressManagerController::deleted, [&] { heard << "delete " + page.addressID; });
    for (const char* name : {"林母", "林晚晴"}) {
        tap(the("修改").near(name));
        tap("保存");
        // Waits until the message has gone as well, or the second round could take the first one's
        // message for its own.
        seeGo("修改地址成功");
    }
    swipe("林晚晴", leftwards);
    tap("删除");
    tap("确定");
    // 林母 was saved too but isn't the opener's address, so there is one update and not two.
    EXPECT_EQ(heard, (QStringList{"update " + own, "delete " + own}));

    seller.setReply("getCustAddressInfo", {{{"addressInfo", QJsonObject{{"addresses", QJsonArray()}}}}});
    tap("选择");
    seeGo("没有找到这条收货地址");
    seller.clearReply("getCustAddressInfo");
    tap("林母"); // anywhere in its row
    EXPECT_TRUE(heard.last().startsWith("select "));
    EXPECT_EQ(UserInfo::sharedInstance().address->town, "南开区");
}
