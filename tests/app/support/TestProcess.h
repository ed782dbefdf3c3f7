#pragma once

#include <QString>

// The process in which one life of one test runs.
struct TestProcess {
    enum Status { Passed = 0, Failed = 1, WantsNextLife = 75 };

    static const TestProcess& current();
    [[noreturn]] void run() const;

    // Ends it as a phone does: nothing is taken down, for other threads may still use it.
    [[noreturn]] static void end(Status status);

    QString home() const;
    void choosePhoneOfNextLife(const QString& name) const;

    QString test;     // "Suite.Name"
    QString folder;   // for all that its lives share
    quint16 port = 0; // kept free for its servers
    quint16 relayPort = 0;
    int life = 0;
};
