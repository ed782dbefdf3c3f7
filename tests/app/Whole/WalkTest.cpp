#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/Whole/Secrets.h"
#include "tests/app/Whole/Stranger.h"
#include "tests/app/Whole/Walker.h"

#include <QJsonArray>

namespace {
int numberInEnvironment(const char* name, int otherwise) {
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : otherwise;
}

// Leaves out, or gives another type to, one member somewhere inside.
QJsonValue spoiled(const QJsonValue& value, std::mt19937& dice) {
    if (QJsonArray all = value.toArray(); !all.isEmpty() && dice() % 4) {
        const qsizetype index = dice() % all.size();
        all[index] = spoiled(all[index], dice);
        return all;
    }
    if (QJsonObject members = value.toObject(); !members.isEmpty() && dice() % 8) {
        const QString key = members.keys()[dice() % members.size()];
        members.insert(key, spoiled(members[key], dice));
        return members;
    }
    return QList<QJsonValue>{QJsonValue::Undefined, QJsonValue::Undefined, QJsonValue::Null, -1, "?",
                             QJsonArray(),          QJsonObject()}[dice() % 7];
}

// WALK_SEED and WALK_STEPS choose another walk than the short one.
class Walk : public AppTest {
protected:
    const unsigned seed = numberInEnvironment("WALK_SEED", 1);
    Stranger stranger;

    void walk(unsigned variation) {
        seller.recordsRequests = false;
        Secrets secrets;
        secrets.addThoseOfKeychain();
        ASSERT_TRUE(secrets.areAny());
        Walker walker(seed * 10 + variation);
        walker.walk(numberInEnvironment("WALK_STEPS", 50));
        secrets.addThoseOfKeychain(); // somebody else may have signed in
        EXPECT_EQ(secrets.leaks(), QStringList());
        EXPECT_FALSE(secrets.areIn(stranger.heard));
        std::printf("Pages seen: %s\n", qPrintable(QStringList(walker.pagesSeen().values()).join(' ')));
    }
};
}

TEST_F(Walk, AsAGuest) {
    launch();
    walk(0);
}

TEST_F(Walk, SignedIn) {
    signInAs(standin::People::lin);
    walk(1);
}

TEST_F(Walk, WhileTheServerIsUnsoundAndStrangersWriteThere) {
    signInAs(standin::People::lin);
    tolerateErrors();
    seller.distort = [this, dice = std::mt19937(seed)](QJsonObject& answer) mutable {
        seller.server.delay = dice() % 20 == 0 ? 0.05 : 0;
        seller.server.breakAfter = dice() % 20 == 0 ? 40 : -1;
        answer.insert("data", stranger.writeInto(answer["data"], dice));
        if (dice() % 4 == 0) answer.insert("data", spoiled(answer["data"], dice));
    };
    walk(2);
}
