#pragma once

#include "platform/core/Error.h"

#include <QByteArray>
#include <QList>
#include <QMap>
#include <QUrl>
#include <QVariantMap>

#include <functional>

// Why a request failed: the HTTP status when the server refused it, else one of the codes.
namespace URLError {
inline const QString domain = QStringLiteral("NSURLErrorDomain");
enum Code {
    Cancelled = -999,
    BadAddress = -1000,
    TimedOut = -1001,
    NoConnection = -1004,
    ConnectionLost = -1005,
    CannotWriteFile = -3003,
};
// In Error::info: what the server said when it refused.
inline const QString body = QStringLiteral("responseData");

Error make(int code, const QString& reason = {});
}

using HTTPHeaders = QMap<QString, QString>;

struct HTTPResponse {
    int status = 0;
    HTTPHeaders headers;
    QByteArray body; // empty when it went to a file
    QUrl url;

    QString header(const QString& name) const; // in any case of letters; null when there is none
    bool isHTML() const;                       // by its declared type, as a browser takes it
};

// One part of a form: a field, or with a file name or a type an upload.
struct HTTPFormPart {
    QString name;
    QByteArray content;
    QString fileName;
    QString mimeType;
};

// What is asked of a server.
struct HTTPRequest {
    QByteArray method = "GET";
    QUrl url;
    HTTPHeaders headers;
    QByteArray body;
    double timeout = 90;    // seconds without a sign of life
    double headTimeout = 0; // seconds from the question to the answer's whole head; 0: any

    // Judges status and headers before the body is taken; the error makes the request fail.
    std::function<Error(const HTTPResponse& head)> check = refuseBadStatus;

    // Parameters travel percent-encoded: in the address, or as the body. A null one is its bare name.
    static HTTPRequest get(const QString& address, const QVariantMap& parameters = {});
    static HTTPRequest form(const QString& address, const QVariantMap& parameters);
    static HTTPRequest multipart(const QString& address, const QList<HTTPFormPart>& parts);

    static Error refuseBadStatus(const HTTPResponse& head); // whatever is not 200 to 299

    QString text() const; // for the log: without the query, which may carry secrets
};
