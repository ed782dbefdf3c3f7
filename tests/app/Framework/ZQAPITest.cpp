/*
 * Checks how ZQAPI loads and posts against the test server. The type asked for decides the form of
 * the result: a model, parsed JSON, text or bytes. Along the way the server's date is kept in
 * UserDefaults, a refusal becomes an error with the server's code, and an answer may be stored in
 * files until its expiry date. The tests set the body to be answered, wait with ended() and look
 * at the task and at that shared state.
 */
#include "app/ZQFramework/Network/ZQAPI.h"

#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

#include <QDir>

namespace {
struct API : AppTest {
    static Ref<ZQNetworkParam> block(const QString& cacheKey = {}) {
        const auto param = ZQNetworkParam::paramForAPI("block");
        param->cacheKey = cacheKey;
        return param;
    }
    void answer(const QByteArray& body) { seller.setRawAnswer({200, {}, body}); }
    static QStringList cachedFiles() {
        return QDir(Sandbox::library() + "/api-caches").entryList(QDir::Files);
    }
};
}

TEST_F(API, KeepsTheServersClock) {
    answer(R"({"status": {"code": 0}, "systemDate": 1457161440123})");
    EXPECT_EQ(ended(ZQAPI::loadWithParam<ZQ50Request>(block())).result()->serverDate, 1457161440123u);
    EXPECT_EQ(UserDefaults::standard().integer("SystemTime"), 1457161440123);
    // Earlier than the date already kept, as when a slow answer arrives after a faster one. The
    // clock must not go back, so 1457161440123 stays.
    answer(R"({"systemDate": 1457161439000})"); // was overtaken
    // The date is taken from parsed JSON as well; no model has to be asked for.
    ended(ZQAPI::loadWithParam<QVariant>(block()));
    EXPECT_EQ(UserDefaults::standard().integer("SystemTime"), 1457161440123);
    answer(R"({"systemDate": 1457161441000})");
    ended(ZQAPI::loadWithParam<QVariant>(block()));
    EXPECT_EQ(UserDefaults::standard().integer("SystemTime"), 1457161441000);
}

TEST_F(API, ServersTimeIsRightThoughThePhonesClockIsWrong) {
    // The real time in seconds, taken from Qt directly, so that setNow below does not shift it.
    // The 100 seconds allowed leave room for the requests themselves.
    const double now = double(QDateTime::currentMSecsSinceEpoch()) / 1000;
    for (const int days : {0, 3, -3}) {
        setNow(QDateTime::currentDateTime().addDays(days));
        ended(ZQAPI::loadWithParam<ZQ50Request>(block()));
        EXPECT_NEAR(serversTime(), now, 100);
    }
}

TEST_F(API, ARefusalKeepsItsCodeAndMessage) {
    int logouts = 0;
    // The callback counts into a local variable by reference, so the subscription has to be
    // cancelled before the test returns.
    const auto subscription = NotificationCenter::shared().addObserver(
        nullptr, "UserNeedLogoutNotification", [&](const Notification&) { ++logouts; });
    struct Case {
        const char* body;
        Error error;
    };
    // A refusal goes before missing fields: code 7 comes without date or data and is still told as
    // the server's error, with a stock text for its empty message. Bodies that hold no JSON
    // dictionary get -1.
    const Case cases[] = {
        {R"({"status": {"code": 10003, "message": "请登录"}, "systemDate": 5})", {"ZQAPI", 10003, "请登录"}},
        {R"({"status": {"code": 7, "message": ""}})",
         {"ZQAPI", 7, "服务没有提供错误信息"}}, // no date, no data
        {"[1]", {"ZQAPI", -1, "无效的返回的类型", "返回类型不是字典"}},
        {"", {"ZQAPI", -1, "无效的返回的类型", "JSON解析失败"}},
    };
    for (const Case& each : cases) {
        answer(each.body);
        EXPECT_EQ(ended(ZQAPI::loadWithParam<ZQ50Request>(block())).error(), each.error) << each.body;
        EXPECT_EQ(ended(ZQAPI::postWithParam<ZQ50Request>(block())).error(), each.error) << each.body;
    }
    // Code 10003 asks for a logout, once for the load and once for the post.
    EXPECT_EQ(logouts, 2);
    // The date that came with a refusal is kept too.
    EXPECT_EQ(UserDefaults::standard().integer("SystemTime"), 5);
    // A copy, because the subscription is const and cancelling changes it.
    auto end = subscription;
    end.cancel();
}

TEST_F(API, AnswersInTheFormThatIsAskedFor) {
    expectError("json parse error");
    answer("[1]");
    EXPECT_EQ(ended(ZQAPI::loadWithParam<QVariant>(block())).result(), QVariantList{1});
    EXPECT_EQ(ended(ZQAPI::loadWithParam<QString>(block())).result(), "[1]");
    EXPECT_EQ(ended(ZQAPI::loadWithParam<QByteArray>(block())).result(), "[1]");
    // These bytes are not valid UTF-8, so no text can be made of them.
    answer("\xff\xfe<h1>");
    EXPECT_EQ(ended(ZQAPI::loadWithParam<QString>(block())).error().reason, "返回类型不是不是字符串或者为空");
    const Error error = ended(ZQAPI::loadWithParam<ZQ50Request>(block())).error();
    EXPECT_TRUE(error);
    // Broken JSON gives an error from a domain other than ZQAPI's own.
    EXPECT_NE(error.domain, ZQAPI::domain);
    seller.server.stop();
    EXPECT_EQ(ended(ZQAPI::loadWithParam<ZQ50Request>(block())).error().code, URLError::NoConnection);
}

TEST_F(API, AsksTheCacheFirst) {
    // Can't serve as a file name as it stands: "../" would lead out of the cache folder, and 300
    // characters are more than common file systems allow.
    const QString key = "../block/a?b=" + QString(300, 'x');
    // Without an expiry date both rounds go to the server and nothing is stored. With one an hour
    // ahead the second round is served from the cache, and the single answer takes two files.
    for (const auto& [date, requests, files] :
         {std::tuple(QDateTime(), 2, 0), {QDateTime::currentDateTime().addSecs(3600), 1, 2}}) {
        const auto before = seller.requests().size();
        for (int i = 0; i < 2; ++i) {
            const auto param = block(key);
            param->expireDate = date;
            EXPECT_TRUE(ended(ZQAPI::loadWithParam<QVariant>(param)).succeeded());
        }
        EXPECT_EQ(seller.requests().size() - before, requests);
        EXPECT_EQ(cachedFiles().size(), files);
    }
    // Overwrites the entry with one that ended a second ago. Reading it finds nothing, and
    // removing the key takes both of its files away.
    ZQAPI::cache().saveCache("old", key, QDateTime::currentDateTime().addSecs(-1));
    EXPECT_TRUE(ZQAPI::cache().cacheForKey(key).result().isNull());
    ZQAPI::cache().removeCacheForKey(key);
    EXPECT_EQ(cachedFiles().size(), 0);
}

TEST_F(API, ARefusalIsNotCached) {
    seller.setReply("block", {{}, 9, "no"});
    const auto param = block("refused");
    // The date would allow storing, so it is the refusal that keeps the answer out.
    param->expireDate = QDateTime::currentDateTime().addSecs(3600);
    EXPECT_EQ(ended(ZQAPI::loadWithParam<ZQ50Request>(param)).error().code, 9);
    EXPECT_EQ(cachedFiles().size(), 0);
}
