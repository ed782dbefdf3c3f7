#pragma once

#include <QByteArrayList>
#include <QStringList>

// The tokens and passwords of a phone. They belong into its keychain and nowhere else.
class Secrets {
public:
    void add(const QString& secret) { known << secret.toUtf8(); }
    void addThoseOfKeychain(); // as it is now: a later sign-in brings others

    // Log lines and files that hold one, in whatever spelling.
    QStringList leaks() const;
    bool areIn(const QByteArray& text) const;
    bool areAny() const { return !known.isEmpty(); }

private:
    QByteArrayList known;
};
