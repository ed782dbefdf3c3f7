/*
 * Reads generated PDFs by touch: turning, zooming, jumping, opening again, and files that can't be
 * opened. The expected frames follow from samplePdf's pages of 600 × 800, which fit a screen 375
 * wide at 375 × 500. Tests with two lives check what outlasts a restart.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "standin/users/People.h"
#include "tests/app/PDFAndSpeech/OwnBook.h"

#include <QFile>
#include <QProcess>

namespace {

// The width of the drawn picture itself, not of its frame. A picture that is merely stretched
// keeps its smaller width, so this tells whether a page is sharp.
double pictureWidth(const PDFPageView& page) { return page.contentImageView->image().size().width(); }

QPointF thumbOf(const UISlider& slider) { return AppTest::onScreen(slider.thumbView()).center(); }

// Two fingers, 80 points apart at first.
void spreadFingers(const QPointF& around, double factor) {
    constexpr int steps = 20;
    const QPointF half(40, 0);
    Finger left, right;
    left.press(around - half);
    right.press(around + half);
    // The distance grows evenly over 20 frames. With a factor of 4 each finger goes from 40 to 160
    // points off the centre, and the clock moves first so that the gesture takes time.
    for (int step = 1; step <= steps; ++step) {
        AnimationClock::shared().advance(1.0 / 60);
        left.moveTo(around - half * (1 + (factor - 1) * step / steps));
        right.moveTo(around + half * (1 + (factor - 1) * step / steps));
    }
}

}

TEST_F(PdfReading, TurnsByTapAndDragAndTellsOfBothEnds) {
    bringPdf(3);
    // 800 × 375 / 600 = 500 high, with 83.5 left above and below on a screen 667 high.
    EXPECT_EQ(onScreen(page().contentImageView.get()), QRectF(0, 83.5, 375, 500));
    tapOnce(leftSide);
    EXPECT_EQ(hud(), "当前是第一页");
    tapOnce(rightSide);
    // Numbers count from 0.
    EXPECT_EQ(page().number(), 1);
    swipe(leftwards);
    EXPECT_EQ(page().number(), 2);
    tapOnce(rightSide);
    EXPECT_EQ(hud(), "已到达最后一页");
    // The hidden bar must not swallow the tap, which counts as one on the left side and turns
    // back.
    tapOnce({50, 85}); // where the hidden brightness bar lies
    EXPECT_EQ(page().number(), 1);
    tapOnce(middle);
    see("目录");
    swipe(rightwards);
    EXPECT_EQ(page().number(), 0);
    dontSee("目录");
}

TEST_F(PdfReading, ZoomsSharplyByDoubleTapAndPinch) {
    bringPdf();
    doubleTap(QPointF(50, 333));
    EXPECT_EQ(pictureWidth(page()), 750);
    EXPECT_EQ(page().contentImageView->frame(), QRectF(0, 0, 750, 1000));
    // The tap was 333 - 83.5 = 249.5 down the page, which is 499 at double size. Less half the
    // screen, 333.5, that leaves about 166.
    EXPECT_NEAR(page().contentOffset().y(), 166, 1) << "the tapped line stays in the middle";

    // The page is now two screens wide, so the first tap only moves to its right half and the
    // second turns to the next page, at its left edge.
    tapOnce(rightSide);
    EXPECT_EQ(page().number(), 0);
    EXPECT_EQ(page().contentOffset().x(), 375);
    tapOnce(rightSide);
    EXPECT_EQ(page().number(), 1);
    EXPECT_EQ(page().contentOffset().x(), 0);
    EXPECT_EQ(pictureWidth(page()), 750) << "a stretched neighbour gets sharp";

    doubleTap(middle);
    EXPECT_EQ(onScreen(page().contentImageView.get()), QRectF(0, 83.5, 375, 500));
    spreadFingers(middle, 4);
    settle();
    // Fingers spread fourfold are held to 2.5, which gives 375 × 2.5 = 937.5 and 500 × 2.5 = 1250.
    EXPECT_EQ(ZQPDFContentController::zoomScale(), 2.5);
    EXPECT_EQ(pictureWidth(page()), 937.5);
    EXPECT_EQ(page().contentImageView->frame(), QRectF(0, 0, 937.5, 1250));
}

TEST_F(PdfReading, JumpsAndOpensAgainOnItsPageUnzoomedAndAsBright) {
    life([&] {
        bringPdf();
        PDFBars& bars = *reader().bars;
        EXPECT_EQ(bars.brightnessMaskView->alpha(), 0);
        tapOnce(middle);
        drag(thumbOf(*bars.readingProgressSlider), {175, 0});
        EXPECT_NEAR(page().number(), 50, 5);
        // The page is shown counting from 1.
        see(QString::number(page().number() + 1));
        tap("亮度");
        drag(thumbOf(*bars.brightnessSlider), {-140, 0});
        remember("veil", bars.brightnessMaskView->alpha());
        tap("目录");
        tap("Part 8");
        dontSee("Part 8");
        // Seven parts of ten pages come before Part 8.
        EXPECT_EQ(page().number(), 70);
        // Left zoomed on purpose: the next life must open at the plain width of 375.
        doubleTap(middle);
    });
    life([&] {
        launch();
        tap("River");
        EXPECT_EQ(page().number(), 70);
        EXPECT_EQ(pictureWidth(page()), 375);
        EXPECT_NEAR(remembered("veil").toDouble(), 0.5, 0.1);
        EXPECT_NEAR(reader().bars->brightnessMaskView->alpha(), remembered("veil").toDouble(), 0.001);
        // Turns null when the controller is destroyed, so the last check proves that closing the
        // book frees the reader.
        const QPointer<UIViewController> shown = &reader();
        tapOnce(middle);
        tap("返回");
        EXPECT_FALSE(shown);
    });
}

TEST_F(PdfReading, TheLastBookOpensByItselfUnlessItWasClosed) {
    life([&] {
        ZQBSUserDefaults::setWhereToGoSettingLastReadBook();
        bringPdf();
        pass(3);
    });
    life([&] {
        launch();
        // The reader must be on top without a tap on the shelf. Closing it then clears the flag.
        reader();
        tapOnce(middle);
        tap("返回");
        EXPECT_FALSE(ZQGlobal::isReadingWhenLastTerminate());
    });
}

TEST_F(PdfReading, WhoSignsInAgainWhileReadingComesBackToThePageInSight) {
    signInAs(standin::People::lin);
    bringPdf();
    // The first round leaves nobody signed in, so page 7 is reached signed out, and it has to win
    // over page 3.
    for (const int number : {3, 7}) {
        reader().contentController->gotoPageNumber(number);
        UserInfo::userLogout();
        settle();
    }
    signInAs(standin::People::lin);
    tapOnce(middle);
    tap("返回");
    open("sb://BookShelf");
    tap("River");
    EXPECT_EQ(page().number(), 7);
}

TEST_F(PdfReading, OnePageIsAllOfIt) {
    bringPdf(1);
    tapOnce(middle);
    // The only page is also the last, so progress is full at once and not 0.
    EXPECT_EQ(reader().bars->readingProgressSlider->value(), 100);
    EXPECT_EQ(reader().book->readProgress, 1);
}

TEST_F(PdfReading, ALockedAndADamagedOneSaySo) {
    // The empty file only provides a path, which mutool then overwrites with an encrypted copy of
    // the plain one.
    const QString plain = write("plain.pdf", samplePdf(3).toStdString()), locked = write("Locked.pdf", "");
    ASSERT_EQ(QProcess::execute("mutool", {"clean", "-E", "aes-256", "-U", "open", plain, locked}), 0);
    const std::pair<QString, QString> cases[] = {
        {locked, "暂不支持打开受密码保护的PDF文件"},
        {write("Torn.pdf", "%PDF-1.4 torn"), "文件已损坏，无法打开"}};
    for (const auto& [path, message] : cases) {
        openFromOutside(path);
        see(message);
        tap("确定");
        dontSee(message);
    }
    // This message is left unanswered, and opening a good file must take it away.
    openFromOutside(write("Torn again.pdf", "%PDF-1.4 torn"));
    see("文件已损坏，无法打开");
    openFromOutside(plain);
    seeGo("文件已损坏，无法打开");
    EXPECT_EQ(reader().book->name, "plain");
}
