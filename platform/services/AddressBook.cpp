/*
 * Reads the contacts from a JSON file in the application's home, anew at each call, so that
 * changes to the file show at once.
 */
#include "platform/services/AddressBook.h"

#include "platform/core/Sandbox.h"

#include <QFile>
#include <QJsonDocument>
#include <QVariantMap>

namespace {
QString contactsPath() { return Sandbox::home() + "/contacts.json"; }
}

bool AddressBook::isAccessGranted() { return QFile::exists(contactsPath()); }

QList<AddressBook::Person> AddressBook::allPeople() {
    QFile file(contactsPath());
    if (!file.open(QIODevice::ReadOnly)) return {};
    QList<Person> people;
    // Broken JSON, or a top level that isn't an array, becomes an empty list. A missing key gives
    // an empty name or no numbers.
    for (const QVariant& entry : QJsonDocument::fromJson(file.readAll()).toVariant().toList()) {
        const QVariantMap person = entry.toMap();
        people << Person{person["familyName"].toString(), person["givenName"].toString(),
                         person["phoneNumbers"].toStringList()};
    }
    return people;
}
