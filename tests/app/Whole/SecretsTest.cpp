#include "tests/app/Whole/Secrets.h"

#include "app/UserCenter/Login/ZQLoginController.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

using Secrecy = AppTest;

TEST_F(Secrecy, WhoSignsInBuysChatsAndSharesLeavesNoSecretOutsideTheKeychain) {
    Log::setLevel(Log::Verbose);
    Secrets secrets;
    life([&] {
        launch();
        secrets.addThoseOfKeychain(); // a guest's
        const auto [account, password] = standin::credentialsOf(standin::People::lin);
        open("sb://UserCenter/ZQLoginController");
        type(top<ZQLoginController>().accountField, account);
        type(top<ZQLoginController>().passwordField, password);
        tap(top<ZQLoginController>().loginButton);
        secrets.add(password);
        secrets.addThoseOfKeychain();

        const QString id = QString::number(standin::Books::journeyWest);
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 2}});
        tap("全本下载");
        tap("确认支付");
        see("阅读");
        tap("分享");
        tap("分享到朋友圈");
        see("分享成功");
        tap("分享");
        tap("分享到书友");
        tap("沈书瑶");
        type("说点什么吧", "值得重读");
        tap("发送");

        open("xib://ZQ50InteractiveWebViewController",
             {{"pageTitle", "网页"},
              {"pageURL", seller.address("/media/h5/zqreader50/special-page.html?stId=GDXS")}});
        tap("分享");
        tap("分享到微信好友");
        see("分享成功");
        leaveAndComeBack();
        EXPECT_EQ(secrets.leaks(), QStringList());
    });
    life([&] {
        launch();
        secrets.addThoseOfKeychain();
        ASSERT_TRUE(secrets.areAny());
        EXPECT_EQ(secrets.leaks(), QStringList());
    });
}

TEST_F(Secrecy, ALeakIsFoundInWhateverSpelling) {
    signInAs(standin::People::lin);
    Secrets secrets;
    secrets.addThoseOfKeychain();
    secrets.add("打开");
    const QString file = Sandbox::library() + "/leak";
    const QString text = "x 打开 y";
    const QByteArray wide(reinterpret_cast<const char*>(text.utf16()), 2 * text.size());
    for (const QByteArray& spelling : {text.toUtf8(), wide, QByteArray("打开").toPercentEncoding()}) {
        Files::writeAtomically(file, spelling);
        EXPECT_EQ(secrets.leaks(), QStringList{file});
    }
    QFile::remove(file);
    LogInfo("打开");
    EXPECT_EQ(secrets.leaks(), QStringList{"the log"});
}
