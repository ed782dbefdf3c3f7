/*
 * Checks the reader's settings panel, its page of further settings and the progress slider by
 * tapping and dragging them in a window. SettingsHost plays the reader and writes down what it
 * hears; a test compares that list with the stored settings and the marks on the buttons. Settings
 * that a view is to start from are stored before show.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Settings/ZQMoreSettingViewController.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/Settings/ZQReaderSettingViewController.h"
#include "app/Reader/Settings/ZQSlider.h"
#include "app/Reader/Tips/ZQReaderFlipModeTipView.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Clicks.h"

namespace {
struct SettingsHost : Object, ZQReaderSettingDelegate, ZQMoreSettingDelegate {
    QStringList heard;

    // The number is written in its shortest form: 1.0 becomes "1", 0.5 stays "0.5", and true
    // becomes "1".
    void hear(const char* what, double value) { heard << QString("%1 %2").arg(what).arg(value); }
    void brightNessChanged(double value, bool system) override { hear(system ? "system" : "own", value); }
    // Steps without a limit of its own, so the ends at 4 and -4 are not the host's doing.
    void zoomFont() override { ZQGlobal::setReaderFontScaleIndex(ZQGlobal::getReaderFontScaleIndex() + 1); }
    void shrinkFont() override { ZQGlobal::setReaderFontScaleIndex(ZQGlobal::getReaderFontScaleIndex() - 1); }
    void backgroundChanged(int index) override { hear("background", index); }
    void lineSpacingChanged(int index) override { hear("spacing", index); }
    void showMoreSettingView() override { heard << "more"; }

    void fontChanged(int index) override { hear("font", index); }
    void pageFlipAnimationChanged(int type) override { hear("animation", type); }
    void pageFlipAreaChanged(int type) override { hear("area", type); }
    void nightModeBackgroundChanged(int index) override { hear("night", index); }
    void setBig5EncodingEnabled(bool enabled) override { hear("big5", enabled); }
    QColor nightModeBackgroundColorForIndex(int index) override {
        return ZQReaderSettingValues::backgroundColor(index, true);
    }
};

// A chosen button is disabled, so it cannot be tapped again. All matches are returned, so two
// marks at once would show.
QList<int> chosen(const QList<Ref<UIButton>>& buttons) {
    QList<int> indexes;
    for (const auto& button : buttons)
        if (!button->isEnabled()) indexes << button->tag();
    return indexes;
}

// Takes the thumb's place in window coordinates after settling, so that the finger comes down on
// the thumb itself. A negative distance goes left.
void dragThumb(const UISlider& slider, double distance) {
    AppTest::settle();
    const QPointF thumb = slider.convertPointToView(slider.thumbView()->center(), nullptr);
    Finger::drag(thumb, thumb + QPointF(distance, 0));
    AppTest::settle();
}

struct SettingPanel : AppTest {
    const Ref<SettingsHost> host = make<SettingsHost>();
    const Ref<ZQReaderSettingViewController> panel = make<ZQReaderSettingViewController>();

    void show() {
        panel->setDelegate(host);
        panel->setBrightness(0.5);
        put(Ref(panel->view()), window()->bounds());
    }
};

struct MoreSettings : AppTest {
    const Ref<SettingsHost> host = make<SettingsHost>();
    const Ref<ZQMoreSettingViewController> page = make<ZQMoreSettingViewController>();
    const Ref<ZQ50NavigationController> navigation = make<ZQ50NavigationController>();

    void show(bool supportsBig5) {
        page->setDelegate(host);
        page->setIsBig5EncodingSupported(supportsBig5);
        navigation->setViewControllers({page});
        // The navigation is presented over an empty controller, so that going back from its first
        // page has something to return to.
        window()->setRootViewController(make<UIViewController>());
        window()->rootViewController()->presentViewController(navigation, false);
        settle();
    }
    void tapSegment(const Ref<ZQSegmentView>& selector, int index) {
        tap(selector->viewWithTag(ZQSegmentView::firstTag + index));
    }
    // Taps the back button of whichever controller is on top: from the font list it leads to the
    // page, from the page it closes the navigation.
    void goBack() {
        tap(navigation->topViewController()->navigationItem()->leftBarButtonItem()->customView().get());
    }
};

using ProgressSlider = AppTest;
}

TEST(SettingValues, TolerateStoredIndexesThatMeanNothing) {
    using namespace ZQReaderSettingValues;
    // The limits give 18 and 10, the middle 14; 40 lies outside and gives the same 14 as index 0.
    for (const auto& [index, count] : {std::pair{-4, 18}, {0, 14}, {4, 10}, {40, 14}})
        EXPECT_EQ(perLineWordCountForFontScaleIndex(index, 320), count);
    EXPECT_EQ(lineSpacing(4), 0.8f);
    EXPECT_EQ(backgroundColor(-1, false), QColor(246, 245, 241));
    EXPECT_EQ(backgroundColor(6, true), QColor(43, 43, 43));
    for (int index = 0; index < backgroundCount; index++) {
        // The first five backgrounds have no picture, the rest have one by day; at night none has.
        EXPECT_EQ(bool(pageBackgroundImage(index, false)), index >= 5);
        EXPECT_FALSE(pageBackgroundImage(index, true));
    }
}

TEST_F(SettingPanel, MarksWhatIsChosenAndTellsTheReader) {
    ZQGlobal::setReaderLineSpacingIndex(2);
    ZQGlobal::setReaderBackgroundIndex(1, false);
    show();
    draw("panels-settings");
    EXPECT_EQ(chosen(panel->formatButtons), QList{2});
    EXPECT_EQ(chosen(panel->backgroundButtons), QList{1});
    panel->setIsNightMode(true);
    EXPECT_TRUE(chosen(panel->backgroundButtons).isEmpty());

    // The first of these is already chosen and so disabled; the host hears nothing of it.
    for (const auto& button : {panel->formatButtons[2], panel->formatButtons[0], panel->backgroundButtons[6]})
        tap(button.get());
    Finger::tap({187, 645});
    EXPECT_EQ(host->heard, QStringList({"spacing 0", "background 6", "more"}));
    EXPECT_EQ(chosen(panel->formatButtons), QList{0});
    EXPECT_EQ(chosen(panel->backgroundButtons), QList{6});
}

TEST_F(SettingPanel, TypeSizeEndsAtItsLimits) {
    show();
    for (const auto& [button, limit] : {std::pair{panel->zoomFontBtn, 4}, {panel->shrinkFontBtn, -4}}) {
        // Ten taps are more than the 8 steps from 4 down to -4, so the surplus ones must do
        // nothing.
        for (int taps = 0; taps < 10; taps++)
            tap(button.get());
        EXPECT_EQ(ZQGlobal::getReaderFontScaleIndex(), limit);
    }
    EXPECT_TRUE(panel->zoomFontBtn->isEnabled());
}

TEST_F(SettingPanel, FollowsTheSystemsBrightnessUntilTheSliderMoves) {
    show();
    for (int taps = 0; taps < 3; taps++)
        tap(panel->brightnessBtn.get());
    EXPECT_EQ(host->heard, QStringList({"system 1", "own 0.5", "system 1"}));
    EXPECT_TRUE(ZQGlobal::getSystemReaderBrightness());

    // Dragged past the left end the value stops at 0, and the move itself ends the following of
    // the system.
    dragThumb(*panel->brightnessSlider, -150);
    EXPECT_EQ(host->heard.last(), "own 0");
    EXPECT_FALSE(ZQGlobal::getSystemReaderBrightness());
    EXPECT_FALSE(panel->brightnessBtn->isSelected());
    EXPECT_EQ(clickedActions(), QStringList{"brightButtonAdjustBrightness"});
}

TEST_F(SettingPanel, ClosesOnlyAtATouchThatBeginsBesideIt) {
    show();
    // Comes down on the panel and ends above it; the second drag does the reverse, and where it
    // begins is what counts.
    Finger::drag({10, 520}, {10, 100});
    settle();
    EXPECT_TRUE(panel->view()->superview());
    Finger::drag({10, 100}, {10, 520});
    settle();
    EXPECT_FALSE(panel->view()->superview());
    EXPECT_EQ(panel->view()->alpha(), 1);
}

TEST_F(ProgressSlider, LeadsBackToWhereTheFirstDragBegan) {
    auto* slider = put(make<ZQSlider>(), {20, 100, 335, 20});
    slider->setThumbImage(UIImage::imageNamed("iPhone_progress_ball"), UIControl::Normal);
    slider->setMinimumValue(1);
    slider->setMaximumValue(100);
    slider->setValue(50);
    int returns = 0;
    slider->addActionForPreviosValueThumb(window(), [&] { returns++; });

    dragThumb(*slider, 100);
    // The two drags leave the thumb 24 points right of its start; the marker keeps 50, where the
    // first drag began, not the second.
    dragThumb(*slider, -76); // the marker is now within the finger's reach around the thumb
    EXPECT_EQ(slider->previosValue(), 50);
    const double away = slider->value();
    tap(slider->previosValueThumb());
    EXPECT_EQ(slider->value(), 50);
    EXPECT_EQ(slider->valueBeforeTrackingTouch(), away);
    // Marker and thumb now share one place and the thumb takes the touch, so returns stays at 1.
    tap(slider->previosValueThumb()); // below the thumb
    EXPECT_EQ(returns, 1);

    slider->setMaximumValue(300);
    // The marker keeps its share of the track: 49 of 99 steps become the same part of 299, which
    // gives about 148.99.
    EXPECT_DOUBLE_EQ(*slider->previosValue(), 1 + 49.0 / 99 * 299);
    slider->resetPreviosValue();
    EXPECT_TRUE(slider->previosValueThumb()->isHidden());
    dragThumb(*slider, 30);
    EXPECT_EQ(slider->previosValue(), 50);
}

TEST_F(MoreSettings, HandsEachNewChoiceToTheReader) {
    ZQGlobal::setReaderPageFlipAnimationType(1);
    show(true);
    EXPECT_TRUE(chosen(page->nightButtons).isEmpty());
    draw("panels-more");
    EXPECT_EQ(UIScreen::mainScreen().picture().pixelColor(700, 60), QColor(40, 44, 51));
    // Type 1 is already in force and 2 is tapped twice in a row, so two of the four taps are
    // heard.
    for (const int index : {1, 2, 2, 1})
        tapSegment(page->animationSelectControl, index);
    tap(page->nightButtons[0].get());
    tap(page->nightButtons[2].get());
    tap(page->big5Switch.get());
    tap(page->autoOpenSwitch.get());
    tapSegment(page->flipPageAreaSelectControl, 1);
    draw("panels-more-tip");

    EXPECT_EQ(host->heard,
              QStringList({"animation 2", "animation 1", "night 0", "night 2", "big5 1", "area 1"}));
    EXPECT_EQ(chosen(page->nightButtons), QList{2});
    // The host merely notes the call, so it is not the one that stored this.
    EXPECT_TRUE(ZQGlobal::isBig5EncodingEnabled());
    EXPECT_TRUE(ZQGlobal::isAutoOpenLastReadBookOn());
    goBack();
    EXPECT_FALSE(window()->rootViewController()->presentedViewController());
}

TEST_F(MoreSettings, SaysWhyABookCannotBeConverted) {
    ZQGlobal::setIsBig5EncodingEnabled(true);
    show(false);
    // The switch shows what this book allows and not the stored setting, which stays on.
    EXPECT_FALSE(page->big5Switch->isOn());
    Finger::tap(page->big5Switch.get());
    EXPECT_TRUE(ProgressHUD::latestIn(ZQHUD::topWindow()));
    EXPECT_TRUE(host->heard.isEmpty());
    EXPECT_TRUE(ZQGlobal::isBig5EncodingEnabled());
}

TEST_F(MoreSettings, ChangesTheFontOnlyWhenAnotherWasMarked) {
    show(true);
    ZQGlobal::setReaderFontIndex(ZQReaderFontManager::presetFontIndex);
    const auto openList = [&] {
        tap(page->fontNameLabel.get());
        return qobject_cast<ZQFontListViewController*>(navigation->topViewController());
    };
    ASSERT_TRUE(openList());
    goBack();
    EXPECT_TRUE(host->heard.isEmpty());

    const auto font = ZQReaderFontManager::sharedManager().fonts()[2];
    const int stateBefore = font->fontState();
    // Marked as downloaded by hand so that the row can be chosen. The manager is shared, hence the
    // old state is put back at the end.
    font->setFontState(ZQFontStateDownloaded);
    tap(openList()->tableView->cellForRow({0, 2}));
    // The choice is handed on when the list is left, not at the tap.
    EXPECT_TRUE(host->heard.isEmpty());
    goBack();
    EXPECT_EQ(host->heard, QStringList{"font 2"});
    font->setFontState(stateBefore);
}
