#pragma once

#include <QJsonObject>

namespace standin {
namespace Status {
enum {
    NotFound = 404,
    Fault = 500,
    BadParameter = 10001,
    WrongPassword = 10002,
    TokenInvalid = 10003, // the application signs the user out
    NeedsAccount = 10011, // a guest asked
    Forbidden = 10012,    // it is another's
    TooFewBells = 10013,
    TooFewPoints = 10014,
    Gone = 10015,         // no row has that id
    PriceChanged = 10020, // since the user saw it
};
}

// Thrown inside the stand-in only: it ends the action, and takes back all that the action has changed.
struct Refusal {
    int code;
    QString message;
    QJsonObject data;
};

[[noreturn]] void refuse(int code, const QString& message, const QJsonObject& data = {});
[[noreturn]] void fault(const QString& what); // of the stand-in's own code
}
