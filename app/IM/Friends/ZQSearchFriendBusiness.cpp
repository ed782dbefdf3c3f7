/*
 * Brings phone numbers into one plain form, so that typed text can be looked for among the
 * contacts and sent to the server in the same way. Contacts are matched by number alone, and just
 * with access to the address book. The server's answer is turned into friend records for the
 * caller.
 */
#include "app/IM/Friends/ZQSearchFriendBusiness.h"

#include "app/Common/UserInfo.h"
#include "platform/services/AddressBook.h"

#include <QRegularExpression>

namespace {
// As readers sign up with it: "+86 138-0000-1002" is 13800001002.
QString plainPhoneNumber(const QString& written) {
    // "8613800001002" has no plus or zeros in front, so bareCode is what removes its 86; "86123"
    // keeps it, since no eleven digits starting with 1 follow.
    static const QRegularExpression writtenCode("^\\s*(\\+|00)\\s*86"), notDigits("[^0-9]"),
        bareCode("^86(?=1\\d{10}$)");
    // The order matters: writtenCode needs the plus that notDigits removes, and bareCode counts
    // digits that must already stand together.
    return QString(written).remove(writtenCode).remove(notDigits).remove(bareCode);
}

// Names stay as they are typed.
QString plainIfNumber(const QString& typed) {
    // At least one digit and otherwise just phone punctuation: "138-0000" becomes 1380000, while
    // "Tom 138" stays as typed.
    static const QRegularExpression number(
        QRegularExpression::anchoredPattern("[-+\\s()（）.0-9]*[0-9][-\\s()（）.]*"));
    return number.match(typed).hasMatch() ? plainPhoneNumber(typed) : typed;
}

// Not the landline that may stand first.
QString numberToSignUpWith(const AddressBook::Person& person) {
    for (const QString& written : person.phoneNumbers) {
        const QString number = plainPhoneNumber(written);
        if (ZQSearchFriendBusiness::isValidateCellphoneNo(number)) return number;
    }
    // Without a mobile number the first one is used; without any number this is empty, and the
    // person is left out of the search.
    return plainPhoneNumber(person.phoneNumbers.value(0));
}
}

auto ZQSearchFriendBusiness::searchAddressBookWithContent(const QString& text) -> QList<Contact> {
    return AddressBook::isAccessGranted() ? choiceAddressBookWithContent(text) : QList<Contact>();
}

auto ZQSearchFriendBusiness::choiceAddressBookWithContent(const QString& text) -> QList<Contact> {
    const QString wanted = plainIfNumber(text);
    QList<Contact> found;
    for (const AddressBook::Person& person : AddressBook::allPeople()) {
        const QString number = numberToSignUpWith(person);
        // The number is all digits, so a typed name finds no contact. An empty text would match
        // everybody who has a number.
        if (!number.isEmpty() && number.contains(wanted))
            found << Contact{person.familyName + person.givenName, number};
    }
    return found;
}

bool ZQSearchFriendBusiness::isValidateCellphoneNo(const QString& text) {
    // Eleven digits: 13800001002 passes, 12800001002 does not.
    static const QRegularExpression mobile(QRegularExpression::anchoredPattern("1[3-9][0-9]{9}"));
    return mobile.match(text).hasMatch();
}

AsyncTask<BookFriends> ZQSearchFriendBusiness::searchWithContent(const QString& text) {
    return ask(ZQ50API::searchBookFriend(plainIfNumber(text), UserInfo::sharedInstance().token), "search")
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
