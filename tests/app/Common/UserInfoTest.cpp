/*
 * Takes the UserInfo singleton through guest logins, accounts, logouts and data of early versions,
 * and compares it with the database rows, the keychain and the common request parameters. Logins
 * end asynchronously, so a test starts one, waits for "TouristLoginFinish" or for the personal
 * data, and only then checks. The seller plays the server and records requests, which reveals a
 * login sent twice or not at all. The singleton stays the same object throughout; initData()
 * merely refills it.
 */
#include "app/Common/UserInfo.h"

#include "app/Common/UserRows.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/ZQ50API/ZQ50API.h"
#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Files.h"
#include "platform/core/Keychain.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

#include <QDir>
#include <QJsonArray>

namespace {
struct Users : AppTest {
    UserInfo& user = UserInfo::sharedInstance();
    QList<QVariant> guestLogins; // what "TouristLoginFinish" told
    QObject observer;

    Users() {
        // Needed before any login, because token() reads the common parameters and tests compare
        // it with the user's token.
        ZQ50API::initializeCommonParams();
        // A successful login carries no code and adds an invalid QVariant to the list; a failed
        // one adds a valid code.
        NotificationCenter::shared().addObserver(
            &observer, "TouristLoginFinish",
            [this](const Notification& told) { guestLogins << told.userInfo.value("code"); });
    }

    static QString token() { return ZQNetworkParam::commonParameters()["token"].toString(); }
    static qint64 rows() { return ZQDatabaseManager::getUsingDBHelper().rowCount<UserInfo>(); }
    // The count covers the whole test, not the time since the last wait, so a second login is
    // awaited with 2.
    void waitForGuest(int count = 1) {
        EXPECT_TRUE(waitUntil([&] { return guestLogins.size() >= count; }));
    }
    // As the login page does it.
    void signIn(const QString& id) {
        // Only the token is known to the server: "anna" gets that of lin, any other id that of
        // zhou. The remaining fields are made up, so tests can recognise them later.
        const auto account = make<UserInfo>();
        account->displayId = id;
        account->userPubId = "pub-" + id;
        account->token = seller.tokenOf(id == "anna" ? standin::People::lin : standin::People::zhou);
        account->imPwd = "secret-" + id;
        account->nickName = id;
        // Grows with each sign-in, so the newest account can be told from the earlier ones.
        account->loginDate = ++logins;
        // The row has to be saved first, since userLogin() takes no argument and must find the
        // account in the database.
        EXPECT_TRUE(UserInfo::dbSaveUserinfo(*account));
        UserInfo::userLogin();
        // The nickname starts as the id and changes when the server's data arrives. Waiting for
        // that keeps a late answer from changing the user during the test's own checks.
        EXPECT_TRUE(waitUntil([&] { return user.personalInfo && user.nickName != id; }));
    }
    int logins = 100;
};
}

TEST_F(Users, AGuestIsSignedInOnce) {
    UserInfo::userLogin();
    waitForGuest();
    EXPECT_EQ(guestLogins, QList<QVariant>{QVariant()});
    const QString name = "游客" + UIDevice::safe_identifier().right(6);
    EXPECT_EQ(user.nickName, name);
    EXPECT_EQ(user.personalInfo->nickNameAll, name);
    EXPECT_TRUE(user.isTourist);
    EXPECT_FALSE(UserInfo::isUserLogin());
    EXPECT_FALSE(user.token.isEmpty());
    EXPECT_EQ(token(), user.token);
    EXPECT_EQ(UserInfo::getTouristToken(), user.token);
    EXPECT_EQ(UserInfo::getTouristPubId(), user.userPubId);
    EXPECT_EQ(rows(), 1);
    EXPECT_EQ(seller.requests("touristsLogin").size(), 1);

    const QString known = user.token; // the next start
    // Empties the user in memory but leaves the row, as after a restart. The same token must then
    // come from the row without a second request.
    user.initData(*make<UserInfo>());
    UserInfo::userLogin();
    waitForGuest(2);
    EXPECT_EQ(user.token, known);
    EXPECT_EQ(seller.requests("touristsLogin").size(), 1);
    EXPECT_EQ(rows(), 1);
}

TEST_F(Users, WithoutAServerAGuestHasNoToken) {
    // Without a server the user still becomes a guest with a name, but gets no token and leaves no
    // row.
    seller.server.stop();
    UserInfo::userLogin();
    waitForGuest();
    EXPECT_TRUE(guestLogins[0].isValid());
    EXPECT_TRUE(user.isTourist);
    EXPECT_TRUE(user.personalInfo->nickNameAll.startsWith("游客"));
    EXPECT_TRUE(user.token.isEmpty());
    EXPECT_EQ(rows(), 0);
    EXPECT_EQ(UserInfo::getTouristToken(), "");
    // Checked separately because a null QString equals "" when compared.
    EXPECT_FALSE(UserInfo::getTouristToken().isNull());
}

TEST_F(Users, AnInvalidGuestIsReplaced) {
    UserInfo::userLogin();
    waitForGuest();
    // This reply also meets the guest who replaces the first, so a login that tried again on every
    // refusal would never end.
    seller.setReply("getUser", {{}, 10003, "请重新登录"});
    UserInfo::touristsLogin();
    EXPECT_TRUE(waitUntil([&] { return seller.requests("touristsLogin").size() == 2; }));
    // One message came from the first login and two more follow the second call, yet only one
    // further request is sent.
    waitForGuest(3);
    EXPECT_EQ(seller.requests("touristsLogin").size(), 2); // and not again and again
    EXPECT_EQ(rows(), 1);
}

TEST_F(Users, ComeAndGo) {
    signIn("anna");
    EXPECT_TRUE(UserInfo::isUserLogin());
    EXPECT_TRUE(UserInfo::isMe("pub-anna"));
    // Set on anna alone, to show that the next account starts without leftovers.
    user.email = "anna@example.com";
    signIn("ben");
    EXPECT_EQ(user.userPubId, "pub-ben");
    EXPECT_EQ(user.imPwd, "secret-ben");
    EXPECT_TRUE(user.email.isEmpty());

    QObject listener;
    int farewells = 0;
    NotificationCenter::shared().addObserver(&listener, "UserDidLogoutNotification",
                                             [&](auto&) { ++farewells; });
    UserInfo::userLogout();
    waitForGuest();
    EXPECT_EQ(farewells, 1);
    EXPECT_TRUE(user.isTourist);
    EXPECT_TRUE(user.displayId.isEmpty()); // nothing of ben
    EXPECT_EQ(token(), user.token);
    // The rows are those of anna, ben and the guest who took over at the logout.
    EXPECT_EQ(rows(), 3);
    UserInfo::userLogout(); // a guest stays
    EXPECT_EQ(farewells, 1);

    UserInfo::userLogin(); // not anna, who was here before ben
    EXPECT_TRUE(user.isTourist);
}

TEST_F(Users, SecretsAreInTheKeychainOnly) {
    signIn("anna");
    UserInfo::dbSaveUserinfo(user);
    // Looks through every file beside the database, because SQLite may keep journal files there
    // that hold the same data.
    for (const QFileInfo& file :
         QDir(ZQDatabaseManager::currentDatabasePath() + "/..").entryInfoList(QDir::Files)) {
        const QByteArray content = Files::read(file.filePath()).value_or("");
        EXPECT_FALSE(content.contains(user.token.toUtf8()) || content.contains("secret-anna"))
            << qPrintable(file.fileName());
    }
    // The token is in none of the files, yet the account read back has it, so it is joined in from
    // the keychain.
    EXPECT_EQ(UserRows::newestAccount()->token, user.token);
}

TEST_F(Users, SecretsOfEarlyVersionsMoveToTheKeychain) {
    auto& database = ZQDatabaseManager::getUsingDBHelper();
    // Builds the table with the few columns of an early version, secrets in plain text, before
    // anything else has created it.
    database.execute("CREATE TABLE UserInfo (token text, displayId text, userPubId text, isTourist integer, "
                     "loginDate integer, imPwd text)");
    database.execute("INSERT INTO UserInfo VALUES ('old', '7', 'p7', 0, 5, 'pass')");
    // The first round moves the secrets. The second finds the columns already empty and must not
    // overwrite the keychain with those empty values.
    for (int start = 0; start < 2; ++start) {
        EXPECT_EQ(UserRows::newestAccount()->token, "old");
        EXPECT_EQ(UserRows::newestAccount()->imPwd, "pass");
        // Joined like this, the value is empty only if both columns are empty strings; one NULL
        // would make the whole NULL.
        EXPECT_EQ(database.value("SELECT token || imPwd FROM UserInfo"), "");
    }
    user.initData(*UserRows::newestAccount());
    UserRows::forgetToken(user);
    EXPECT_EQ(UserRows::newestAccount()->token, "");
}

TEST_F(Users, AKeychainThatCantBeReadCostsNothing) {
    expectError("the keychain can't be read");
    const QString password = UserInfo::getSecureTouristPwd();
    EXPECT_EQ(password.size(), 8);
    const QString file = Sandbox::library() + "/Keychain/items.plist", aside = file + ".aside";
    QFile::rename(file, aside);
    // A folder in place of the file exists but can't be read as one, which differs from a keychain
    // that was never written.
    QDir().mkdir(file); // it is there, but can't be read
    // Null, not a new password: a fresh one would replace the stored one and lose the guest. For
    // the same reason no login is sent below.
    EXPECT_TRUE(UserInfo::getSecureTouristPwd().isNull());
    UserInfo::touristsLogin();
    waitForGuest();
    EXPECT_TRUE(guestLogins[0].isValid());
    EXPECT_TRUE(seller.requests("touristsLogin").isEmpty());
    // The folder has to go first, or the file could not get its old name back.
    QDir().rmdir(file);
    QFile::rename(aside, file);
    EXPECT_EQ(UserInfo::getSecureTouristPwd(), password);
}

TEST_F(Users, ALateAnswerIsNobodyElses) {
    signIn("anna");
    // Delays the answer so that it arrives after the user has been changed to ben.
    seller.server.delay = 0.1;
    const auto about = UserInfo::getPersonalInfoWithPubId(user.userPubId);
    const auto ben = make<UserInfo>();
    ben->token = "token-ben";
    ben->nickName = "ben";
    user.initData(*ben);
    // The request ends as cancelled, so its answer about anna does not touch ben's name.
    EXPECT_TRUE(ended(about).isCancelled());
    EXPECT_EQ(user.nickName, "ben");
}

TEST_F(Users, HaveSettingsOfTheirOwn) {
    // The settings are looked up by the current userPubId, so changing the id is enough to switch,
    // and settings() is called anew each time.
    user.userPubId = "settings-anna";
    ZQ50AppSettings::settings().cartID = "1";
    ZQ50AppSettings::settings().adSwitch = true;
    ZQ50AppSettings::settings().save();
    user.userPubId = "settings-ben";
    EXPECT_EQ(ZQ50AppSettings::settings().cartID, "");
    EXPECT_TRUE(ZQ50AppSettings::settings().adSwitch); // the server's, for everybody
    ZQ50AppSettings::settings().fpTime = "2";
    ZQ50AppSettings::settings().save();
    user.userPubId = "settings-anna";
    EXPECT_EQ(ZQ50AppSettings::settings().cartID, "1");
    EXPECT_EQ(ZQ50AppSettings::settings().fpTime, "");
    ZQ50AppSettings::settings().reset();
    // Read straight from the defaults without another save(), so reset() has to write by itself.
    EXPECT_EQ(UserDefaults::standard().dictionary("appsettings-settings-anna")["cartID"], "");
    user.userPubId = QString();
    EXPECT_EQ(ZQ50AppSettings::userBasedMainKey(), "appsettings-default");
}

TEST_F(Users, LoginsOfEarlyVersionsAreTakenOver) {
    auto& defaults = UserDefaults::standard();
    // Early versions kept a guest and an account side by side under separate keys, which is why
    // two rows are expected.
    for (const auto& [key, value] : {std::pair("touristToken", "guest"),
                                     {"token", "account"},
                                     {"DisPlayId", "42"},
                                     {"CustName", "Anna"},
                                     {"userId", "p42"}})
        defaults.set(key, value);
    defaults.set("Vip", true);
    UserInfo::updateUserData();
    // The second call finds the old keys gone and must not add rows again.
    UserInfo::updateUserData();
    EXPECT_EQ(rows(), 2);
    EXPECT_EQ(UserInfo::getTouristToken(), "guest");
    const auto account = UserRows::newestAccount();
    EXPECT_EQ(account->token, "account");
    EXPECT_EQ(account->displayId, "42");
    EXPECT_EQ(account->nickName, "Anna");
    EXPECT_EQ(account->vipType, "1");
    EXPECT_FALSE(defaults.contains("token") || defaults.contains("touristToken") || defaults.contains("Vip"));
}

TEST_F(Users, GetAnAccountForMessages) {
    signIn("anna");
    const auto account = ended(UserInfo::createIMAccountWithPubId("1001")).result();
    ASSERT_TRUE(account);
    EXPECT_TRUE(account->imAccount.startsWith("im"));
    EXPECT_FALSE(account->imPwd.isEmpty());
    // anna already has a message account for 1001, so asking with another id is refused.
    EXPECT_EQ(ended(UserInfo::createIMAccountWithPubId("1002")).error().code, 10012);
}

TEST_F(Users, TheDeviceHasOneAddress) {
    const QJsonObject home{
        {"custId", "1"},  {"custAddressId", "b"}, {"country", "中国"}, {"province", "北京"}, {"city", "北京"},
        {"town", "海淀"}, {"quarter", ""},        {"addrDetail", "1"}, {"shipMan", "A"},     {"shipMb", "1"},
        {"shipTel", ""},  {"shipZip", ""},        {"status", 0}};
    // The default address is named only by its id and has to be matched with the entry in the
    // list.
    seller.setReply("getCustAddress",
                    {{{"address", QJsonArray{home}}, {"default", QJsonObject{{"custAddressId", "b"}}}}});
    signIn("anna");
    EXPECT_TRUE(waitUntil([&] { return bool(user.address); }));
    EXPECT_EQ(UserRows::address()->town, "海淀");
    const auto other = make<Address>();
    other->town = "朝阳";
    user.setAddress(other);
    // Null is ignored and does not delete the address; the one set before stays both in the user
    // and in the single row.
    user.setAddress(nullptr);
    EXPECT_EQ(user.address, other);
    EXPECT_EQ(UserRows::address()->town, "朝阳");
    EXPECT_EQ(ZQDatabaseManager::getUsingDBHelper().rowCount<Address>(), 1);
}
