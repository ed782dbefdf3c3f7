#pragma once

#include <QStringList>

// The phone's contacts. On this machine they stand in the file contacts.json of the application's home:
//     [{"familyName": "周", "givenName": "远山", "phoneNumbers": ["138-0000-1002"]}]
// Without that file the user has not granted access.
namespace AddressBook {
struct Person {
    QString familyName;
    QString givenName;
    QStringList phoneNumbers;
};

bool isAccessGranted();
QList<Person> allPeople();
}
