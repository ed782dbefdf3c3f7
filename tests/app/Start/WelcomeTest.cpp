/*
 * Plays the app's first starts and checks what greets the reader: the guide that is swiped away,
 * the choice of interests, the launch advert, the rating prompt, and also the dots on the tabs.
 * The Welcomed fixture switches the welcome on and holds the steps that several tests share. A
 * test that needs more than one start wraps each in life, and later ones find what earlier ones
 * stored. Order matters: the interests follow the guide, the rating waits for both, and an advert
 * fetched in one run shows in the next.
 */
#include "tests/app/support/AppTest.h"

#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/Welcome.h"
#include "app/Home/Advert/LaunchInfoBusiness.h"
#include "app/Home/Advert/LaunchView.h"
#include "app/Home/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/Start/FirstRun/AppGuideView.h"
#include "app/Start/FirstRun/ColdStartTagSelectionView.h"
#include "app/Start/ZQRate.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQFramework/Category/NSString/Digest.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"

namespace {
class Welcomed : public AppTest {
protected:
    // The flag is static and has to be up before a test body launches the app, hence the
    // constructor.
    Welcomed() { Welcome::isWanted = true; }

    // Needs a launched app with the guide in front. Asking for the guide before each of the three
    // swipes makes sure that no swipe lands on the page beneath; after the third it has to be
    // gone.
    void swipeThroughGuide() {
        for (int page = 0; page < 3; page++) {
            first<AppGuideView>();
            swipe(leftwards);
        }
        EXPECT_TRUE(all<AppGuideView>().isEmpty());
    }
    // Both defaults have to be stored before launch, so that the start finds the welcome done and
    // goes on to the advert or the rating prompt.
    void launchAsOldHand() {
        UserDefaults::standard().set("AppGuideKey", true);
        UserDefaults::standard().set("codeStartKey", true);
        launch();
    }
    // The advert ends the given number of days from now, so a negative number makes one that has
    // already expired. Its book is the Analects whatever the picture.
    void publishAdvert(int version, const QString& picture, double days = 1) {
        seller.world().insert("adverts", {{"id", version},
                                          {"picture", standin::served(picture)},
                                          {"bookId", standin::Books::analects},
                                          {"endTime", seller.world().inDays(days)}});
    }
    // Replaces the whole stored list of openings, as seconds since the epoch. To count for a
    // start, it has to be written before launch, which adds its own opening.
    static void openedBefore(const QList<QDateTime>& times) {
        QVariantList seconds;
        for (const QDateTime& time : times)
            seconds << double(time.toSecsSinceEpoch());
        PropertyList::writeFile(ZQSandbox::openTimeCacheArrayPath(), seconds);
    }
    // The prompt never comes at night.
    static void moveToNoon() { setNow({QDate::currentDate(), QTime(12, 0)}); }
    // Four stored openings and the first launch make five, one too few for the prompt; the second
    // launch makes six. The third run shows that the button, whichever it was, keeps the prompt
    // away at the next start. The openings are two days old because those of three days ago no
    // longer count.
    void answerRatingPromptForGood(const QString& button) {
        moveToNoon();
        // Without this an advert fetched in the first run would show in the second, where the
        // prompt is awaited.
        seller.world().run("DELETE FROM adverts");
        life([&] {
            openedBefore(QList<QDateTime>(4, QDateTime::currentDateTime().addDays(-2)));
            launchAsOldHand();
            dontSee("鼓励一下");
        });
        life([&] {
            launch();
            tap(button);
        });
        life([&] {
            launch();
            dontSee("鼓励一下");
        });
    }
};
}

TEST_F(Welcomed, ChosenInterestsPutBooksOnTheShelfAndAreNotAskedAgain) {
    life([&] {
        QVariantList bars;
        NotificationCenter::shared().addObserver(
            nullptr, AddTagOnHomePageNotification,
            [&](const Notification& n) { bars = n.userInfo["bars"].toList(); });
        launch();
        swipeThroughGuide();
        dontSee("添加图书"); // of the bar below
        // Nothing is chosen yet, so there must be no way on.
        EXPECT_FALSE(first<ColdStartTagSelectionView>().btnFinish->isEnabled());
        // 外国名著 is tapped twice, which chooses it and takes it back. The request below therefore
        // names just two tags, in the order of their taps.
        for (const char* tag : {"章回连载", "外国名著", "古典小说", "外国名著"})
            tap(tag);
        tap("下一步");
        EXPECT_EQ(seller.requests("getTagContentList").last().parameter("tagIds"), "ZHLZ,GDXS");
        see("红楼梦");
        EXPECT_FALSE(navigation()->isNavigationBarHidden());
        // Three books that must reach the shelf with three different types, though one choice of
        // tags brought them all.
        EXPECT_EQ(ZQShelfInterface::eBookFromShelf("1900000002")->type, ZQEBook::Trial);
        EXPECT_EQ(ZQShelfInterface::eBookFromShelf("1960000001")->type, ZQEBook::WholeSerial);
        EXPECT_EQ(ZQShelfInterface::eBookFromShelf("1960000002")->type, ZQEBook::SerialByChapter);
        // If the notification did not come, bars is empty and value(-1) gives an empty QVariant,
        // so the comparison fails instead of reading outside the list.
        EXPECT_EQ(bars.value(bars.size() - 1).toMap()["title"].toString(), "三国演义");

        const ServerRequest activation = seller.requests("storeIdfa").value(0);
        // The key is the MD5 of idfa, itunesId and a fixed ending, joined in this order without
        // separators. It is computed from the request's own parameters, so the check holds for any
        // idfa.
        EXPECT_EQ(
            activation.parameter("key"),
            md5Digest(activation.parameter("idfa") + activation.parameter("itunesId") + "r8Kd2Vn6Tq4Xb7Lm"));
    });
    life([&] {
        launch();
        // Leaves time for a guide or tag page that would come late.
        pass(5);
        EXPECT_TRUE(all<AppGuideView>().isEmpty());
        dontSee("下一步");
        // One activation for each of the two starts: it is not limited to the first.
        EXPECT_EQ(seller.world().number("SELECT count(*) FROM activations"), 2);
    });
}

TEST_F(Welcomed, TheGuideEndsAlsoWhenADragRestsOnItsBlankPage) {
    launch();
    swipe(leftwards);
    swipe(leftwards);
    // Two swipes have led to the last page. This drag starts at the right edge of the 375 wide
    // window and goes 420 to the left, more than a full page, so the guide comes to rest beyond
    // its end without a swipe. It must close and be remembered as shown all the same.
    drag({374, 300}, {-420, 0});
    EXPECT_TRUE(all<AppGuideView>().isEmpty());
    EXPECT_TRUE(AppGuideView::hasShowAppGuide());
}

TEST_F(Welcomed, WithoutAServerTheTagsWaitForTheNextStartAndARefusalSaysWhy) {
    life([&] {
        // The server is gone before the launch, so there are no tags to offer, and the guide has
        // to lead straight to a usable home tab.
        stopServer();
        launch();
        swipeThroughGuide();
        dontSee("下一步");
        tap("首页");
        EXPECT_EQ(TabBadgeBusiness::currentTabBarController()->currentIndex(), 0);
    });
    life([&] {
        launch();
        tap("现代文学");
        // Here the tags have arrived, but the choice cannot be sent. The page closes without being
        // marked as shown, which is why the next run offers it again.
        stopServer();
        tap("下一步");
        dontSee("下一步");
        EXPECT_FALSE(ColdStartTagSelectionView::hasShowedColdStartView());
        startServer();
    });
    life([&] {
        launch();
        // A refusal differs from a lost connection: the page stays open with the server's words,
        // and the second tap on 下一步 succeeds without choosing the tag again.
        seller.setReply("getTagContentList", {{}, 500, "服务器正忙"});
        tap("现代文学");
        tap("下一步");
        EXPECT_EQ(hud(), "服务器正忙");
        seller.clearReply("getTagContentList");
        tap("下一步");
        see("呐喊");
    });
}

TEST_F(Welcomed, ABookOpenedAtTheFirstStartShowsAtOnceAndTheWelcomeComesAfterIt) {
    const QString file = Sandbox::library() + "/随笔.txt";
    Files::writeAtomically(file, "第一章 开篇\n今天天气很好。\n");
    launch();
    openFromOutside(file);
    // The reader has to be in front although the guide is still due. Escape closes the book, and
    // only then do guide and tags take their turn.
    top<ZQBaseReaderViewController>();
    dontSee("下一步");
    press(Qt::Key_Escape);
    swipeThroughGuide();
    tap("现代文学");
    tap("下一步");
    see("呐喊");
}

TEST_F(Welcomed, APageFromOutsideThatTakesItsTimeIsNotHiddenEither) {
    launch();
    // The pages are uncovered well before one arrives. After five seconds the guide is visible,
    // yet the page pushed then must not lie under it, and going back must bring the guide up again
    // with all its pages.
    uncoverPages();
    pass(5);
    EXPECT_FALSE(first<AppGuideView>().isHidden());
    push(make<ZQViewController>());
    EXPECT_TRUE(all<AppGuideView>().isEmpty() || first<AppGuideView>().isHidden());
    goBack();
    swipeThroughGuide();
}

TEST_F(Welcomed, ATappedReminderOpensTheDailySignInAndTheWelcomeComesAfterIt) {
    launch();
    signInAs(standin::People::lin);
    swipeThroughGuide();
    see("下一步");
    UIApplication& application = UIApplication::sharedApplication();
    application.setApplicationState(UIApplication::Background);
    // Two taps on the same reminder may open the sign-in page just once: the stack then holds two
    // controllers, the root and that page.
    for (int taps = 0; taps < 2; taps++)
        application.delegate()->didReceiveLocalNotification({{"SignInNotification", "SignInNotification"}});
    application.setApplicationState(UIApplication::Active);
    settle();
    see("每日签到");
    dontSee("下一步");
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
    goBack();
    see("下一步");
}

TEST_F(Welcomed, APublishedAdvertShowsAtTheNextStartAndOpensItsBook) {
    life([&] {
        // Nothing is stored yet, so this run shows no advert; it fetches the one that the next run
        // shows.
        launchAsOldHand();
        EXPECT_TRUE(all<LaunchView>().isEmpty());
        signInAs(standin::People::lin);
    });
    life([&] {
        launch();
        // After three seconds the advert still stands, after five it has gone, so its time runs
        // out between the two checks.
        pass(3);
        EXPECT_EQ(all<LaunchView>().size(), 1);
        dontSee("立即领取"); // a reward waits until the advert has gone
        pass(2);
        EXPECT_TRUE(all<LaunchView>().isEmpty());
        see("立即领取");
    });
    life([&] {
        launch();
        // A link from outside wins over the advert, which must not cover the page that the link
        // opens.
        openFromOutside("velmora://openPage?productID:1900000003&mediaID:1900000003");
        EXPECT_TRUE(all<LaunchView>().isEmpty());
    });
    life([&] {
        publishAdvert(9, "/adverts/1900000005"); // which comes while the older one shows
        launch();
        EXPECT_EQ(LaunchInfoBusiness::storedInfo()["newImageVersion"].toInt(), 9);
        // Version 9, with the Analects, is already stored, but the picture on the screen is the
        // older one. The tap must open the book of the advert that is seen, Journey to the West.
        tap(&first<LaunchView>());
        EXPECT_TRUE(all<LaunchView>().isEmpty());
        EXPECT_EQ(params(*navigation()->topViewController())["mediaID"].toLongLong(),
                  standin::Books::journeyWest);
    });
}

TEST_F(Welcomed, OnlyANewerPictureReplacesTheAdvertAndAnExpiredOneNeverShows) {
    launchAsOldHand();
    const auto stored = Files::read(LaunchInfoBusiness::imageFile());
    ASSERT_TRUE(stored);
    int version = 1;
    // Versions 2 and 3 are newer but have no usable picture: one address leads nowhere, the other
    // to a web page. Both the stored version and the bytes of the image file must stay as they
    // were.
    for (const char* noPicture : {"/nowhere.jpg", "/media/h5/zqreader50/special-page.html?stId=GDXS"}) {
        publishAdvert(++version, noPicture);
        leaveAndComeBack();
        EXPECT_EQ(LaunchInfoBusiness::storedInfo()["newImageVersion"].toInt(), 1) << noPicture;
        EXPECT_TRUE(Files::read(LaunchInfoBusiness::imageFile()) == stored);
    }
    // An expired advert is still stored, as its title shows; it is the showing that is refused.
    publishAdvert(9, "/adverts/1900000005", -1);
    leaveAndComeBack();
    EXPECT_EQ(LaunchInfoBusiness::storedInfo()["gotoTitle"].toString(), "论语");
    LaunchInfoBusiness::loadLaunchView();
    EXPECT_TRUE(all<LaunchView>().isEmpty());
}

// The three tests differ only in the button. Even the answer that puts the rating off must hold at
// the next start.
TEST_F(Welcomed, TheSixthStartAsksForARatingWhichCanBePutOff) { answerRatingPromptForGood("下次再说"); }
TEST_F(Welcomed, WhoWantsToRateIsAskedOnce) { answerRatingPromptForGood("鼓励一下"); }
TEST_F(Welcomed, TheRatingCanBeDeclined) { answerRatingPromptForGood("不再提示"); }

TEST_F(Welcomed, TheRatingWaitsForTheGuide) {
    moveToNoon();
    // With six openings stored the prompt is due from the outset, so only the guide and then the
    // tags hold it back.
    openedBefore(QList<QDateTime>(6, QDateTime::currentDateTime().addDays(-2)));
    launch();
    dontSee("鼓励一下");
    swipeThroughGuide();
    dontSee("鼓励一下");
    tap("现代文学");
    tap("下一步");
    tap("下次再说");
}

TEST_F(Welcomed, OnlyOpeningsOfThreeDaysCountAndNeverAtNight) {
    const QDateTime noon(QDate(2030, 6, 4), QTime(12, 0)), night(QDate(2030, 6, 5), QTime(5, 30));
    // The sixth opening is exactly 72 hours older than noon and is dropped, which leaves five, one
    // too few.
    openedBefore(QList<QDateTime>(5, noon) << noon.addSecs(-72 * 3600));
    EXPECT_FALSE(ZQRate::isNeedShowRateRemindView(noon));
    EXPECT_EQ(ZQRate::openTimeArray().size(), 5);
    openedBefore(QList<QDateTime>(6, noon));
    // Six openings suffice, but 5:30 is still night. Half an hour later, at 6:00, the prompt may
    // come.
    EXPECT_FALSE(ZQRate::isNeedShowRateRemindView(night));
    EXPECT_TRUE(ZQRate::isNeedShowRateRemindView(night.addSecs(1800)));
}

using TabBadges = AppTest;

TEST_F(TabBadges, ATabHasOneDotAtMostAndTheShownOneNone) {
    launch();
    TabBadgeBusiness::hideTabbarBadgeAtIndex(3); // the start has put one there
    const ZQTabBarController& tabs = *TabBadgeBusiness::currentTabBarController();
    const qsizetype views = tabs.tabBar->subviews().size();
    // Three requests may add a single view: the tab that is shown gets no dot, and the second
    // request for tab 3 finds one there.
    for (const int index : {tabs.currentIndex(), 3, 3})
        TabBadgeBusiness::showTabbarBadgeAtIndex(index);
    ASSERT_EQ(tabs.tabBar->subviews().size(), views + 1);
    tabs.tabBar->layoutIfNeeded();
    EXPECT_EQ(tabs.tabBar->subviews().last()->frame(), QRectF(273.5, 5, 10, 10));
    TabBadgeBusiness::hideTabbarBadgeAtIndex(3);
    EXPECT_EQ(tabs.tabBar->subviews().size(), views);
}

TEST_F(Welcomed, TheAdvertStandsUprightOverABookThatLiesAcross) {
    struct Across : ZQViewController {
        UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskLandscapeRight; }
    };
    seller.world().run("DELETE FROM adverts");
    launchAsOldHand();
    push(make<Across>());
    UIViewController::attemptRotationToDeviceOrientation();
    ASSERT_EQ(window()->size(), QSizeF(667, 375));
    // The page beneath forces the window across, yet the advert has to measure 375 by 667. Once it
    // is over, the window must lie across again for the book.
    LaunchView::showCustomLaunchImage();
    EXPECT_EQ(first<LaunchView>().size(), QSizeF(375, 667));
    pass(10);
    EXPECT_EQ(window()->size(), QSizeF(667, 375));
}

TEST_F(TabBadges, ADotThatCameBesideABookThatLiesAcrossStandsAtItsTabAfterwards) {
    launch();
    TabBadgeBusiness::hideTabbarBadgeAtIndex(3);
    const auto turnTo = [](const QSizeF& size) {
        window()->setFrame({{}, size});
        window()->layoutIfNeeded();
    };
    // The dot is added while the window is 667 wide. Back at 375 it must have the same frame as
    // one added upright, so its place has to follow each layout and cannot be fixed when it is
    // added.
    turnTo({667, 375});
    TabBadgeBusiness::showTabbarBadgeAtIndex(3);
    turnTo({375, 667});
    const ZQTabBarController& tabs = *TabBadgeBusiness::currentTabBarController();
    EXPECT_EQ(tabs.tabBar->subviews().last()->frame(), QRectF(273.5, 5, 10, 10));
}

TEST_F(Welcomed, TheGuideIsTurnedByKeys) {
    launch();
    const auto isShownAfter = [](int key) {
        press(key);
        settle();
        return !all<AppGuideView>().isEmpty();
    };
    // End goes to the last page and Home back to the first, so two steps to the right still show
    // the guide and the third closes it. If Home did nothing, the first step would already close
    // it.
    for (const int key : {Qt::Key_End, Qt::Key_Home, Qt::Key_Right, Qt::Key_Right})
        EXPECT_TRUE(isShownAfter(key));
    EXPECT_FALSE(isShownAfter(Qt::Key_Right));
}
