#pragma once

#include "standin/core/Call.h"

// Bells, points and experience. Each change is a row (id, userId, amount, reason, created) of `bellRecords`
// (with `kind`), `pointRecords` or `experienceRecords` (with a gift's `packetId`); a balance is their sum.
namespace standin {
enum class Bell { Gold, Silver }; // bought, and given

struct Bells {
    qint64 gold = 0;
    qint64 silver = 0;
    qint64 total() const { return gold + silver; }
};

Bells bellsOf(World& world, qint64 user);
QJsonObject accountJson(World& world, qint64 user); // the "account"
void giveBells(World& world, qint64 user, Bell kind, qint64 amount, const QString& reason);
// Silver ones first; answers what it took. Both refuse when there are too few.
Bells takeBells(World& world, qint64 user, qint64 amount, const QString& reason);
void takeBells(World& world, qint64 user, Bell kind, qint64 amount, const QString& reason);

void refuseOtherPrice(qint64 agreed, qint64 now); // nobody pays what he hasn't seen

qint64 pointsOf(World& world, qint64 user);
void takePoints(World& world, qint64 user, qint64 amount, const QString& reason);

// Gives both, also for a gift packet; answers the "experience" and "integral" by which an answer tells of it.
QJsonObject reward(World& world, qint64 user, qint64 experience, qint64 points, const QString& reason,
                   const QVariant& packet = {});
// For what Call::make has made: once, also when it is changed later.
QJsonObject rewardOnce(Call& call, qint64 experience, qint64 points, const QString& reason);
}
