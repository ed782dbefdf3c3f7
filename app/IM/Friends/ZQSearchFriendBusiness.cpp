#include "app/IM/Friends/ZQSearchFriendBusiness.h"

#include "app/Common/UserInfo.h"
#include "platform/services/AddressBook.h"

#include <QRegularExpression>

namespace {
// As readers sign up with it: "+86 138-0000-1002" is 13800001002.
QString plainPhoneNumber(const QString& written) {
    static const QRegularExpression notDigits("[^0-9]"), chinasCode("^(00)?86(?=1\\d{10}$)");
    return QString(written).remove(notDigits).remove(chinasCode);
}

// Not the landline that may stand first.
QString numberToSignUpWith(const AddressBook::Person& person) {
    for (const QString& written : person.phoneNumbers) {
        const QString number = plainPhoneNumber(written);
        if (ZQSearchFriendBusiness::isValidateCellphoneNo(number)) return number;
    }
    return plainPhoneNumber(person.phoneNumbers.value(0));
}
}

auto ZQSearchFriendBusiness::searchAddressBookWithContent(const QString& text) -> QList<Contact> {
    return AddressBook::isAccessGranted() ? choiceAddressBookWithContent(text) : QList<Contact>();
}

auto ZQSearchFriendBusiness::choiceAddressBookWithContent(const QString& text) -> QList<Contact> {
    static const QRegularExpression gaps("[ -]");
    const QString wanted = QString(text).remove(gaps);
    QList<Contact> found;
    for (const AddressBook::Person& person : AddressBook::allPeople()) {
        const QString number = numberToSignUpWith(person);
        if (!number.isEmpty() && number.contains(wanted))
            found << Contact{person.familyName + person.givenName, number};
    }
    return found;
}

bool ZQSearchFriendBusiness::isValidateCellphoneNo(const QString& text) {
    static const QRegularExpression mobile(
        QRegularExpression::anchoredPattern("^((13[0-9])|(15[^4,\\D])|(18[0-9]))\\d{8}$"));
    return mobile.match(text).hasMatch();
}

AsyncTask<BookFriends> ZQSearchFriendBusiness::searchWithContent(const QString& text) {
    return ask(ZQ50API::searchBookFriend(text, UserInfo::sharedInstance().token), "search")
        .then(this, [](const Ref<ZQSearchBookFriendRequest>& answer) {
            BookFriends found;
            for (const auto& reader : answer->bookFriends) {
                found << DBBookFriendModel::recordOf(*reader);
                found.last()->createDateLong = answer->createDateSearch;
            }
            return found;
        });
}

#include "moc_ZQSearchFriendBusiness.cpp"
