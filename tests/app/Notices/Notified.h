#pragma once

#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

// Somebody who gets messages.
struct Notified : AppTest {
    static constexpr qint64 lin = standin::People::lin, zhou = standin::People::zhou,
                            shen = standin::People::shen, su = standin::People::su, xu = standin::People::xu;

    void receiveAllAs(qint64 person); // waits until the phone has what the relay keeps
    static void fetchWholeLetterBox();
    void openCentre(); // from the shelf
    static bool shelfHasDot();
    static QStringList markedRows(); // of the centre
    static void swipeAway(const Target& row);
    static void tapPush(const QVariantMap& payload);
    static void store(const QString& type, const QVariantMap& fields); // as a push that was fetched
    static HomeMsgStore::HomeRows stored(const QString& group) {
        return HomeMsgStore::latestCustomMsgWithType(group);
    }
    static QString topClass() { return navigation()->topViewController()->metaObject()->className(); }

    qint64 linPosts(const QString& title);
    void answers(qint64 person, qint64 post, const QString& words); // with a comment and a praise
    void follows(qint64 person, qint64 followed);
};
