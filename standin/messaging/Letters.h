#pragma once

#include "standin/core/World.h"

// The table `letters`: the messages that the relay carries. Each waits there until its receiver confirms it.
namespace standin {
inline const QString sellersImAccount = "velmora"; // no user can sign in with it

struct Letter {
    QString key; // the sender's own id for it
    QString from;
    QString to;
    QString body;
    QJsonObject ext;
};

void postLetter(World& world, const Letter& letter); // one that was posted before changes nothing
Rows waitingLetters(World& world, const QString& account, qint64 after);
void confirmLetter(World& world, const QString& account, const QString& name);

qint64 ownerOfImAccount(World& world, const QString& account); // 0 when there is none; guests have none
}
