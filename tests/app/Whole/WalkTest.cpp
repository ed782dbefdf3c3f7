#include "app/Common/UserInfo.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/Whole/Walker.h"
#include "tests/app/support/TestProcess.h"

#include <QDirIterator>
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

    void walk(unsigned variation) {
        seller.recordsRequests = false;
        Walker walker(seed * 10 + variation);
        walker.walk(numberInEnvironment("WALK_STEPS", 50));
        std::printf("Pages seen: %s\n", qPrintable(QStringList(walker.pagesSeen().values()).join(' ')));
    }

    static void expectKeptSecret(const QString& secret) {
        ASSERT_FALSE(secret.isEmpty());
        EXPECT_FALSE(logged(secret));
        for (QDirIterator files(TestProcess::current().home(), QDir::Files | QDir::Hidden,
                                QDirIterator::Subdirectories);
             files.hasNext();) {
            QFile file(files.next());
            if (file.fileName().contains("/Keychain/") || !file.open(QIODevice::ReadOnly)) continue;
            EXPECT_FALSE(file.fileName().contains(secret) || file.readAll().contains(secret.toUtf8()))
                << file.fileName().toStdString();
        }
    }
};
}

TEST_F(Walk, AsAGuest) {
    launch();
    const QString token = UserInfo::sharedInstance().token;
    walk(0);
    expectKeptSecret(token);
}

TEST_F(Walk, SignedIn) {
    signInAs(standin::People::lin);
    const QString token = UserInfo::sharedInstance().token, chatPassword = UserInfo::sharedInstance().imPwd;
    walk(1);
    expectKeptSecret(token);
    expectKeptSecret(chatPassword);
}

TEST_F(Walk, WhileTheServerIsUnsound) {
    signInAs(standin::People::lin);
    tolerateErrors();
    seller.distort = [this, dice = std::mt19937(seed)](QJsonObject& answer) mutable {
        seller.server.delay = dice() % 20 == 0 ? 0.05 : 0;
        seller.server.breakAfter = dice() % 20 == 0 ? 40 : -1;
        if (dice() % 4 == 0) answer.insert("data", spoiled(answer["data"], dice));
    };
    walk(2);
}
