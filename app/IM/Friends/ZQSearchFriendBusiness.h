#pragma once

#include "app/Services/Messages/DBBookFriendModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Finds people in the phone's contacts, and readers at the server.
class ZQSearchFriendBusiness : public ZQBusiness {
    Q_OBJECT
public:
    struct Contact {
        QString name;
        QString phoneNumber; // only its digits, without China's code
    };

    // Those whose first number contains the text. Nobody unless access was granted before.
    static QList<Contact> searchAddressBookWithContent(const QString& text);
    static QList<Contact> choiceAddressBookWithContent(const QString& text);
    static bool isValidateCellphoneNo(const QString& text);

    AsyncTask<BookFriends> searchWithContent(const QString& text); // the records are not stored
};
