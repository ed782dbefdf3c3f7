#include "tests/app/Whole/Secrets.h"

#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/Logged.h"
#include "tests/app/support/TestProcess.h"

#include <QDirIterator>
#include <QStringEncoder>

namespace {
QByteArrayList spellingsOf(const QByteArray& secret) {
    const QString text = QString::fromUtf8(secret);
    return {secret,
            secret.toBase64(QByteArray::OmitTrailingEquals).chopped(1),
            secret.toHex(),
            secret.toPercentEncoding(),
            QStringEncoder(QStringEncoder::Utf16LE)(text),
            QStringEncoder(QStringEncoder::Utf16BE)(text)};
}
}

void Secrets::addThoseOfKeychain() {
    const QString deviceService = "custom-id"; // which every request tells
    const QVariantMap services = PropertyList::readFile(Sandbox::library() + "/Keychain/items.plist").toMap();
    for (const QVariant& accounts : services)
        for (const auto& [account, secret] : accounts.toMap().asKeyValueRange())
            if (account != deviceService) known << secret.toByteArray();
}

QStringList Secrets::leaks() const {
    QStringList places;
    for (const QByteArray& secret : known)
        if (logged(QString::fromUtf8(secret))) places << "the log";
    for (QDirIterator files(TestProcess::current().home(), QDir::Files | QDir::Hidden,
                            QDirIterator::Subdirectories);
         files.hasNext();) {
        QFile file(files.next());
        if (file.fileName().contains("/Keychain/") || !file.open(QIODevice::ReadOnly)) continue;
        const QByteArray content = file.fileName().toUtf8() + '\n' + file.readAll();
        if (areIn(content)) places << file.fileName();
    }
    places.removeDuplicates();
    return places;
}

bool Secrets::areIn(const QByteArray& text) const {
    return std::ranges::any_of(known, [&](const QByteArray& secret) {
        return std::ranges::any_of(spellingsOf(secret),
                                   [&](const QByteArray& spelling) { return text.contains(spelling); });
    });
}
