#pragma once

#include <QString>
#include <QVariantMap>

// Why something failed. An Error without a domain is no error, so `if (error)` asks whether there is one.
struct Error {
    QString domain;
    int code = 0;
    QString message; // for the user
    QString reason;  // for the log, where there is more to say
    QVariantMap info;

    explicit operator bool() const { return !domain.isEmpty(); }
    QString text() const; // one line for the log

    friend bool operator==(const Error&, const Error&) = default;
};
