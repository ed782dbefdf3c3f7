/*
 * Checks the settings held by ZQGlobal, the reset of its guide flags and two text predicates.
 * Values set in one test remain visible to the next through the shared store, so the order and the
 * clean-up matter.
 */
#include "app/Common/ZQGlobal.h"

#include "platform/core/NotificationCenter.h"

#include <gtest/gtest.h>

TEST(Global, ReadsWhatWasNeverSet) {
    EXPECT_TRUE(ZQGlobal::isAutoSyncOn() && ZQGlobal::isOnlySyncInWifi() && ZQGlobal::isAutoBuyEnabled());
    EXPECT_EQ(ZQGlobal::getTTSSpeechRate(), 60);
    EXPECT_EQ(ZQGlobal::closeRemindRateTime(), -1);
    EXPECT_FALSE(ZQGlobal::isBig5EncodingEnabled());
    EXPECT_TRUE(ZQGlobal::getCurrentBookFile().isNull());
    // A stored false must not be mistaken for a missing value, which reads as true.
    ZQGlobal::setIsAutoSyncOn(false);
    EXPECT_FALSE(ZQGlobal::isAutoSyncOn());
}

TEST(Global, KeepsDayAndNightApart) {
    ZQGlobal::setReaderBrightness(0.5f, false);
    ZQGlobal::setReaderBrightness(0.25f, true);
    EXPECT_EQ(ZQGlobal::getReaderBrightness(false), 0.5f);
    EXPECT_EQ(ZQGlobal::getReaderBrightness(true), 0.25f);
}

TEST(Global, FindsTheCurrentBookInTodaysFolder) {
    // The folder comes from the file's ending, not from the stored path: "/old/a.txt" becomes
    // "/Import/txt/a.txt". The match heeds case, so "C.TXT" lands in zqCorBooks.
    for (const auto& [path, end] : {std::pair("/old/a.txt", "/Import/txt/a.txt"),
                                    {"b.pdf", "/Import/pdf/b.pdf"},
                                    {"C.TXT", "/zqCorBooks/C.TXT"}}) {
        ZQGlobal::setCurrentBookFile(path);
        EXPECT_TRUE(ZQGlobal::getCurrentBookFile().endsWith(end)) << path;
    }
    // Without this the path would outlive the test and break the null check on an unset book.
    UserDefaults::standard().remove("curBookPath");
}

TEST(Global, ShowsGuidesAgain) {
    ZQGlobal::setHasShowHomeGuideView(true);
    ZQGlobal::setHasShowCloudShelfGuideView(true);
    ZQGlobal::setIsAlreadyShowDownloadFontTip(true);
    QObject home;
    bool others = false;
    // The observer has to run before resetAllGuide() returns, since `others` is read right after
    // it.
    NotificationCenter::shared().addObserver(&home, "HomeShowGuideNotification", [&](auto&) {
        EXPECT_FALSE(ZQGlobal::hasShowHomeGuideView());
        others = ZQGlobal::hasShowCloudShelfGuideView();
    });
    ZQGlobal::resetAllGuide();
    EXPECT_TRUE(others); // the home tab's guide comes first
    EXPECT_FALSE(ZQGlobal::hasShowCloudShelfGuideView());
    EXPECT_TRUE(ZQGlobal::isAlreadyShowDownloadFontTip());
}

TEST(Global, KnowsBlanksAndPunctuation) {
    for (const QVariant& blank : {QVariant(), QVariant(""), QVariant(" \n"), QVariant("(null)")})
        EXPECT_TRUE(ZQGlobal::isBlankString(blank));
    EXPECT_FALSE(ZQGlobal::isBlankString("0"));
    EXPECT_TRUE(ZQGlobal::isPunctuation(u'，') && ZQGlobal::isPunctuation(u'。'));
    EXPECT_FALSE(ZQGlobal::isPunctuation(u',') || ZQGlobal::isPunctuation(u'．'));
}
