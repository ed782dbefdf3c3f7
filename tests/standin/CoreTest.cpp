/*
 * Tests what all actions have in common: repeated requests, refusals, payment, paging, addresses
 * and worlds kept on disk. For this it adds a small topic of its own, a table of wishes with one
 * row and two actions, which the seller serves like any other. Most tests send requests through
 * the seller and then look into its world for what was changed, or was not. Two use a real
 * connection or a folder, to see what outlasts a restart.
 */
#include "standin/Topic.h"
#include "standin/comments/Comments.h"
#include "standin/posts/Posts.h"
#include "standin/wallet/Wallet.h"
#include "tests/standin/Seller.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkProxy>
#include <QNetworkReply>
#include <QTemporaryDir>

namespace standin {
STANDIN_TABLE(wishes, "id INTEGER PRIMARY KEY, userId INTEGER, text TEXT, granted INTEGER DEFAULT 0")
STANDIN_SEED(wishes, users) {
    // The only wish at the start. Tests below count on its id, its owner and there being just one.
    world.insert("wishes", {{"id", 1}, {"userId", People::lin}, {"text", "多读书"}});
}

STANDIN_ACTION(buyWish) {
    const qint64 id = world.insert("wishes", {{"userId", call.member()}, {"text", call.text("text")}});
    // Paying comes after the row is written, on purpose useful to the tests: a refusal here must
    // also take back the wish inserted above.
    takeBells(world, call.user(), call.number("price"), "许愿");
    // The id goes beside the data, which stays empty; tests find it in reply.beside.
    call.beside["wishId"] = id;
    return {};
}
STANDIN_ACTION(readWish) { return call.ownRow("wishes", "id").json(); }

namespace {
using Core = Seller;

// Waits in an event loop of its own until the answer is there. An error gives an empty array, just
// like an empty answer.
QByteArray fetched(const QString& address) {
    QNetworkAccessManager network;
    network.setProxy(QNetworkProxy::NoProxy);
    QEventLoop loop;
    QNetworkReply* const reply = network.get(QNetworkRequest(QUrl::fromEncoded(address.toUtf8())));
    QObject::connect(reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
    loop.exec();
    return reply->error() ? QByteArray() : reply->readAll();
}

TEST_F(Core, ARepeatedRequestIsDoneOnceAndGetsTheFirstAnswer) {
    const auto comment = [this](const char* requestId, qint64 user) {
        const QVariantMap parameters{{"requestId", requestId},
                                     {"targetSource", TargetSource::Post},
                                     {"targetId", Posts::discussed},
                                     {"content", "好"}};
        return data("addComment", parameters, user)["commentId"].toString();
    };
    const QString first = comment("one", People::lin);
    EXPECT_EQ(comment("one", People::lin), first);
    EXPECT_NE(comment("two", People::lin), first);
    // A requestId counts for one user only; the same one from somebody else is a new request.
    EXPECT_NE(comment("one", People::zhou), first);
}

TEST_F(Core, ARequestThatComesAgainWithOtherWordsChangesWhatItHasMade) {
    // Gives everyone experience enough to create bars.
    world.run("UPDATE users SET experience = 1000000");
    const auto createBar = [this](const char* name, const char* picture) {
        return data("createBar",
                    {{"requestId", "one"},
                     {"actionType", 1},
                     {"barName", name},
                     {"barDesc", "小品"},
                     {"barImgUrl", picture},
                     {"tags", "古典"}},
                    People::lin)["barId"];
    };
    const QJsonValue bar = createBar("晚明小品", "a");
    const qint64 points = pointsOf(world, People::lin);
    EXPECT_EQ(createBar("晚明小品", "b"), bar);
    // The same requestId with another picture, then another name, still means the same bar, which
    // takes on the new values.
    EXPECT_EQ(createBar("晚明", "b"), bar);
    EXPECT_EQ(world.get("bars", bar.toInteger()).text("name"), "晚明");
    // The changes must not run the rest of the creation again: no second membership and no more
    // points.
    EXPECT_EQ(world.number("SELECT count(*) FROM barMembers WHERE barId = ?", {bar}), 1);
    EXPECT_EQ(pointsOf(world, People::lin), points);
    world.remove("bars", bar.toInteger());
    // With the bar gone there is nothing left to change, so the same requestId makes a new one.
    EXPECT_NE(createBar("晚明", "b"), bar);
}

TEST_F(Core, WhatOthersHaveAnsweredStaysAsItIs) {
    const auto comment = [this](const char* text) {
        return data("addComment",
                    {{"requestId", "one"},
                     {"targetSource", TargetSource::Post},
                     {"targetId", Posts::discussed},
                     {"content", text}},
                    People::lin)["commentId"]
            .toString()
            .toLongLong();
    };
    const qint64 first = comment("第十二天");
    // An answer by the author does not fix the comment: the next request still changes it.
    addComment(world, {TargetSource::Post, Posts::discussed}, People::lin, "补充",
               world.get("comments", first));
    EXPECT_EQ(comment("第十二天了"), first);
    // An answer by somebody else does. From here on the same requestId makes a second comment, and
    // later changes go to that one.
    addComment(world, {TargetSource::Post, Posts::discussed}, People::su, "真棒",
               world.get("comments", first));
    const qint64 second = comment("第十三天");
    EXPECT_NE(second, first);
    EXPECT_EQ(comment("第十三天了"), second);
    EXPECT_EQ(world.get("comments", first).text("content"), "第十二天了");
}

TEST_F(Core, RefusesWhatIsWrongWithARequestAndChangesNothing) {
    // Each case is to fail for one reason, named by its status: no valid token, a guest, a missing
    // or wrong parameter, too few bells, a row of somebody else or one that does not exist.
    const struct {
        const char* action;
        QVariantMap parameters;
        qint64 user;
        int status;
    } cases[] = {{"buyWish", {{"text", "x"}, {"price", 1}}, 0, Status::TokenInvalid},
                 {"buyWish", {{"text", "x"}, {"price", 1}, {"token", "made up"}}, 0, Status::TokenInvalid},
                 {"buyWish", {{"text", "x"}, {"price", 1}}, newGuest(), Status::NeedsAccount},
                 {"buyWish", {{"price", 1}}, People::lin, Status::BadParameter},
                 {"buyWish", {{"text", "x"}, {"price", "one"}}, People::lin, Status::BadParameter},
                 {"buyWish", {{"text", "x"}, {"price", -5}}, People::lin, Status::BadParameter},
                 {"buyWish", {{"text", "x"}, {"price", 1'000'000}}, People::lin, Status::TooFewBells},
                 {"readWish", {{"id", 1}}, People::zhou, Status::Forbidden},
                 {"readWish", {{"id", 2}}, People::lin, Status::Gone},
                 {"getImUser", {{"custId", People::lin}}, People::zhou, Status::Forbidden},
                 {"getUser", {{"selfType", 0}, {"pubId", People::lin}}, People::zhou, Status::Forbidden},
                 {"getAccount", {}, 0, Status::TokenInvalid}};
    const qint64 bells = bellsOf(world, People::lin).total();
    for (const auto& each : cases) {
        const auto reply = seller.ask(each.action, each.parameters, each.user);
        EXPECT_EQ(reply.code, each.status) << "case " << &each - cases;
        EXPECT_FALSE(reply.message.isEmpty());
    }
    // Still just the wish from the seed, although one case fails only at the payment, after its
    // row was inserted.
    EXPECT_EQ(world.number("SELECT count(*) FROM wishes"), 1);
    EXPECT_EQ(bellsOf(world, People::lin).total(), bells);
}

TEST_F(Core, SilverBellsGoFirst) {
    const Bells before = bellsOf(world, People::lin);
    // Seven more than there is silver: the silver goes down to 0 and the gold pays the 7.
    const auto reply = seller.ask("buyWish", {{"text", "x"}, {"price", before.silver + 7}}, People::lin);
    EXPECT_TRUE(world.find("wishes", reply.beside["wishId"].toInteger()));
    EXPECT_EQ(data("getAccount", {}, People::lin)["account"],
              (QJsonObject{{"masterAccountMoney", before.gold - 7}, {"attachAccountMoney", 0}}));
    EXPECT_EQ(bellsOf(StandIn().world(), People::lin).total(), before.total()); // each world is its own
}

TEST_F(Core, PagesGiveEachRowOnce) {
    // With 1000 for ?1 these are the ids 1001 to 1012, which told() shows as 1 to 12.
    const QString sql = "SELECT id FROM users WHERE id BETWEEN ?1 + 1 AND ?1 + 12 ORDER BY id";
    const auto told = [](const Page& page) {
        QStringList ids;
        for (const Row& row : page.rows)
            ids << QString::number(row.number("id") - 1000);
        return (ids.join(' ') + (page.hasMore ? " ..." : "") + " of " + QString::number(page.total))
            .toStdString();
    };
    const auto asking = [&](const QVariantMap& parameters) {
        return Call(world, {.parameters = parameters});
    };
    const Paging paging{.key = "at", .size = 4};
    EXPECT_EQ(told(asking({}).pageByNumber(sql, {1000}, paging)), "1 2 3 4 ... of 12");
    // Pages count from 1, so the third page of four rows begins with the ninth.
    EXPECT_EQ(told(asking({{"at", 3}}).pageByNumber(sql, {1000}, paging)), "9 10 11 12 of 12");
    // Here start and end are row numbers, both included.
    EXPECT_EQ(told(asking({{"start", 2}, {"end", 3}}).pageByRange(sql, {1000})), "3 4 ... of 12");
    // A pageSize in the request goes before the size of 4. Without "at", pageBefore starts from
    // the highest id and goes down.
    EXPECT_EQ(told(asking({{"pageSize", 2}}).pageBefore(sql, {1000}, paging)), "12 11 ... of 12");
    // The row named by "at" is left out, here as in pageAfter, or it would come twice.
    EXPECT_EQ(told(asking({{"at", 1003}}).pageBefore(sql, {1000}, paging)), "2 1 of 12");
    EXPECT_EQ(told(asking({{"at", 1003}}).pageAfter(sql, {1000}, paging)), "4 5 6 7 ... of 12");
    EXPECT_THROW(asking({{"at", -1}}).pageByNumber(sql, {1000}, paging), Refusal);

    // Rows of one moment stay together, for the next page begins beyond it.
    const QString moments = "SELECT id, id / 5 AS moment FROM users WHERE id BETWEEN 1001 AND 1012";
    // Whole division gives 1001 to 1004 the moment 200, 1005 to 1009 201 and 1010 to 1012 202.
    // From the latest on, pages of 3, 5 and 4 rows result, though the size is 2.
    const Paging byMoment{.key = "at", .size = 2, .column = "moment"};
    QList<qsizetype> sizes;
    Page page = asking({}).pageBefore(moments, {}, byMoment);
    // The limit of five ends the loop even if hasMore should stay true.
    for (; page.hasMore && sizes.size() < 5;
         page = asking({{"at", page.rows.last().number("moment")}}).pageBefore(moments, {}, byMoment))
        sizes << page.rows.size();
    EXPECT_EQ(sizes << page.rows.size(), QList<qsizetype>({3, 5, 4}));
}

TEST_F(Core, AddressesFollowThePort) {
    const QString asLin = "&token=" + seller.tokenOf(People::lin);
    ASSERT_TRUE(seller.server.start());
    // The wish keeps an address of this server as its text. After the restart it must be read back
    // with the address that holds then.
    fetched(seller.api() + "?action=buyWish&price=0&text=" + seller.address("/avatars/lin.png") + asLin);
    const QString id = world.text("SELECT max(id) FROM wishes");
    seller.server.stop();
    ASSERT_TRUE(seller.server.start());
    const QString picture = seller.address("/avatars/lin.png");
    EXPECT_TRUE(fetched(seller.api() + "?action=readWish&id=" + id + asLin).contains(picture.toUtf8()));
    EXPECT_TRUE(fetched(picture).startsWith("\x89PNG"));
    // The encoded part reads "../../../": a path that leads out of the folder gets nothing.
    EXPECT_TRUE(fetched(seller.address("/users/%2e%2e%2f%2e%2e%2f%2e%2e%2fStandIn.h")).isEmpty());
}

TEST(KeptWorld, LastsAndGainsWhatCameLater) {
    const QTemporaryDir folder;
    QString token;
    {
        // The inner block ends this world before the next one opens the same folder.
        StandIn older(folder.path());
        token = older.tokenOf(People::zhou);
        // Makes the folder look as if it came from before the wishes and the column honor existed,
        // with one change by a user that must survive.
        for (const char* sql : {"DROP TABLE wishes", "DELETE FROM seeds WHERE name = 'wishes'",
                                "ALTER TABLE users DROP COLUMN honor", "UPDATE users SET nickName = '山'"})
            older.world().run(sql);
    }
    StandIn newer(folder.path());
    const QJsonValue user = newer.ask("getUser", {{"token", token}}).data.value("userInfo");
    EXPECT_EQ(user["nickName"], "山");
    EXPECT_EQ(user["honor"], "");
    EXPECT_EQ(newer.world().number("SELECT count(*) FROM wishes"), 1);
    // Opening once more must not sow the seed a second time.
    EXPECT_EQ(StandIn(folder.path()).world().number("SELECT count(*) FROM wishes"), 1); // beside the other
}

TEST(TopicsDeathTest, TwoActionsOfOneNameAreRefused) {
    // Runs the dying part in a freshly started process, as threads do not come along in a fork.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_DEATH(Topics::addAction("login", nullptr), "two of the name login");
}
}
}
