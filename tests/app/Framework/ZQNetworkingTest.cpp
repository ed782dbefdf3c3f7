#include "app/ZQFramework/Network/ZQAPI.h"

#include "platform/core/Files.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

#include <QTemporaryDir>

using Networking = AppTest;

TEST_F(Networking, ACallsOwnParametersCount) {
    // The value comes first, then the name. The call below gives its own token, so "mine" is sent,
    // while the shared table still holds "one".
    ZQNetworkParam::setCommonParameter("one", "token");
    const auto param = ZQNetworkParam::paramForAPI("block", {{"token", "mine"}, {"flag", true}, {"code", 5}});
    EXPECT_EQ(ZQNetworkParam::commonParameters().value("token"), "one");
    ended(ZQNetworking::dataWithParam(param));
    const auto request = seller.requests("block").value(0);
    EXPECT_EQ(request.method, "GET");
    EXPECT_EQ(request.parameter("token"), "mine");
    // A bool goes out as a number: true becomes "1", not "true".
    EXPECT_EQ(request.parameter("flag"), "1");
    EXPECT_EQ(request.parameter("code"), "5");

    // An invalid QVariant does not clear the parameter. It is logged and the stored "one" stays.
    ZQNetworkParam::setCommonParameter(QVariant(), "token");
    EXPECT_TRUE(logged("value for token is nil"));
    EXPECT_EQ(ZQNetworkParam::commonParameters().value("token"), "one");
}

TEST_F(Networking, ANewerRequestReplacesOnlyTheOneOfTheIdentifierThatBothWereGiven) {
    // Without the delay the older request could be answered before the newer one is sent, and
    // nothing would be left to replace.
    seller.server.delay = 0.1;
    const auto send = [](const QString& identifier) {
        const auto param = ZQNetworkParam::paramForAPI("block");
        // All three share the cache key, so only the identifier tells them apart. That "other"
        // succeeds shows that an equal key alone replaces nothing.
        param->cacheKey = "same";
        if (!identifier.isNull()) param->setIdentifier(identifier);
        return ZQNetworking::dataWithParam(param);
    };
    const auto older = send("same"), newer = send("same"), other = send("other");
    EXPECT_EQ(ended(older).error().code, URLError::Cancelled);
    EXPECT_TRUE(ended(newer).result());
    EXPECT_TRUE(ended(other).result());
}

TEST_F(Networking, OfPagesThatAskTheSameOneThatIsLeftTakesOnlyItsOwnQuestionBack) {
    seller.server.delay = 0.1;
    // The three calls have equal arguments, yet each task carries its own requestIdentifer.
    // Cancelling by that of the middle one must leave its neighbours running.
    const auto ask = [] { return ZQAPI::get<QVariant>("block", {}, "same"); };
    const auto first = ask(), left = ask(), last = ask();
    ZQAPI::cancelWithIdentifier(left.requestIdentifer());
    EXPECT_TRUE(ended(first).succeeded());
    EXPECT_EQ(ended(left).error().code, URLError::Cancelled);
    EXPECT_TRUE(ended(last).succeeded());
}

TEST_F(Networking, ANullParameterIsItsBareName) {
    // QString() is a null string inside a valid QVariant and gives "code=". QVariant() holds
    // nothing and gives "reason" without an equals sign. Splitting at '&' compares whole pieces,
    // so "reason=" would not pass.
    const auto param = ZQNetworkParam::paramForAPI("block", {{"code", QString()}, {"reason", QVariant()}});
    const QString query = ended(ZQNetworking::dataWithParam(param)).result()->response.url.query();
    EXPECT_TRUE(query.split('&').contains("reason")) << query.toStdString();
    EXPECT_TRUE(query.split('&').contains("code="));
}

TEST_F(Networking, ARequestThatIsCancelledWithItsAnswerAtTheDoorFailsLikeAnEarlierOne) {
    const auto param = ZQNetworkParam::paramForAPI("block", {{"code", "checkTime"}});
    const auto task = ZQNetworking::dataWithParam(param);
    param->operation = nullptr; // the answer can no longer be kept from coming
    // With no operation to stop, cancel() has to settle the outcome by itself, and the caller gets
    // Cancelled as usual.
    param->cancel();
    EXPECT_EQ(ended(task).error().code, URLError::Cancelled);
}

TEST_F(Networking, ACancelledUploadEndsAsCancelled) {
    seller.server.delay = 5;
    const auto param = ZQNetworkParam::paramForAPI("save");
    param->setIdentifier("upload");
    const auto task = ZQNetworking::uploadWithParam(param);
    ZQNetworking::cancelTaskWithIdentifier("upload");
    EXPECT_TRUE(ended(task).isCancelled());
    ZQNetworking::cancelTaskWithIdentifier("upload"); // nothing left to stop
}

TEST_F(Networking, UploadsEveryKindOfPart) {
    // The QDate under "odd" has no form as a part: this error is reported, and the upload goes on
    // without it.
    expectError("不支持的数据类型");
    const QTemporaryDir folder;
    const QString path = folder.filePath("头像.png");
    Files::writeAtomically(path, "picture");
    const auto named = make<ZQNetworkPostData>();
    named->value = QByteArray("bytes");
    named->setFileName("a.bin");
    // "gone" names a file that does not exist, as the path has an extra "x". It is left out while
    // the other parts are still sent, and the map travels as compact JSON.
    const QVariantMap parts{{"file", QUrl::fromLocalFile(path)},  {"gone", QUrl::fromLocalFile(path + "x")},
                            {"data", QVariant::fromValue(named)}, {"plain", QByteArray("text")},
                            {"map", QVariantMap{{"a", 1}}},       {"odd", QDate(2016, 3, 5)}};
    seller.setReply("save", {});
    ended(ZQNetworking::uploadWithParam(ZQNetworkParam::paramForAPI("save", {{"name", "书"}}, parts)));
    const auto request = seller.requests("save").value(0);
    EXPECT_EQ(request.parameter("name"), "书");
    EXPECT_EQ(request.parameters.value("file"), QByteArray("picture"));
    EXPECT_EQ(request.parameters.value("data"), QByteArray("bytes"));
    EXPECT_EQ(request.parameters.value("plain"), "text");
    EXPECT_EQ(request.parameters.value("map"), "{\"a\":1}");
    EXPECT_FALSE(request.parameters.contains("gone"));
    EXPECT_FALSE(request.parameters.contains("odd"));
    // The type of a part follows its file name: .png gives image/png, and .bin the general
    // application/octet-stream.
    EXPECT_TRUE(request.body.contains("filename=\"a.bin\"\r\nContent-Type: application/octet-stream"));
    EXPECT_TRUE(request.body.contains("Content-Type: image/png"));
}
