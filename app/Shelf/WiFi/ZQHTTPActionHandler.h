#pragma once

#include <QJsonObject>
#include <QMap>

#include <atomic>
#include <optional>

// Answers what the pages of the Wi-Fi import ask, on the main thread.
class ZQHTTPActionHandler {
public:
    static ZQHTTPActionHandler& sharedInstance();

    // Of the upload that began last, in bytes of its whole request.
    std::atomic<qint64> fileSize{0}, transferSize{0};

    std::optional<QJsonObject> answerTo(const QMap<QString, QString>& query); // none for an unknown action
    static QString pathOfImportedBook(const QString& name); // empty unless that is the plain name of a book
};
