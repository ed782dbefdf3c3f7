/*
 * Has the reader speak small books made on the spot and judges it by the recorded sound, the
 * paragraph being spoken and the highlight on the page. pagesHeard lets time pass until the voice
 * ends and gathers the pages shown, and hearFromSecondPageToEnd builds on it for whole books. The
 * other tests steer the voice by taps, media keys, the timer and interruptions, and check where it
 * stands afterwards.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Speech/ReaderSpeech.h"
#include "app/Reader/Speech/ZQTTSToolBars.h"
#include "platform/services/sound/AudioSession.h"
#include "platform/services/sound/SoundRecording.h"
#include "platform/services/speech/SpeechEngine.h"
#include "platform/ui/UIApplication.h"
#include "tests/app/PDFAndSpeech/OwnBook.h"

namespace {

// Asks afresh at each call. To notice that the voice has moved on, keep the startElementIndex and
// compare it later.
const ZQParagraph& spoken() { return Listening::content().speech.curSpeechParagraph(); }
// The length of sound recorded so far. It stands still while the voice is paused, which is how the
// tests tell a pause.
double heardSeconds() { return SoundRecording::shared().seconds(); }

// Listens until the mode ends. Answers the pages that were in sight, each with a part of the voice's
// paragraph highlighted.
QList<int> pagesHeard() {
    ZQReaderViewController& reader = Listening::reader();
    ZQEpubContentViewController& content = Listening::content();
    QList<int> pages;
    // Each round passes 2 seconds, so a voice that doesn't end is given up after 1000 rounds, or
    // 2000 seconds.
    for (int second = 0; reader.speech->isPlayingTTS() && second < 1000; ++second) {
        const ZQPageView& view = *content.currentPageView();
        const ZQParagraph& paragraph = content.speech.curSpeechParagraph();
        const QList<QRectF> rects =
            view.rectsOfElements(paragraph.startElementIndex, paragraph.endElementIndex);
        EXPECT_EQ(view.page()->outline, paragraph.outline);
        EXPECT_FALSE(rects.isEmpty()) << paragraph.text.toStdString();
        EXPECT_EQ(view.selectionMaskView->highlightedRects(), rects);
        // Counts from 1, so the last page's number equals pageCount(), whereas currentPageNumber()
        // counts from 0.
        const int number = content.pageNumForPageView(&view);
        // A page is noted once while it stays in sight, but again if the reader comes back to it.
        // A list such as 2, 3, 4 therefore proves the order too.
        if (pages.isEmpty() || pages.last() != number) pages << number;
        AppTest::pass(2);
    }
    return pages;
}

// Starts on the second page to show that the voice begins with the page in sight and not with the
// book.
void hearFromSecondPageToEnd() {
    const int count = Listening::content().pageCount();
    AppTest::tap(Listening::rightSide);
    Listening::listen();
    AppTest::dontSee("听书");
    QList<int> expected;
    for (int page = 2; page <= count; ++page)
        expected << page;
    // Pages 2 to count make at least three entries only if the book has four pages or more.
    ASSERT_GE(expected.size(), 3);
    EXPECT_EQ(pagesHeard(), expected);
    EXPECT_GT(heardSeconds(), 40);
    // The length alone could be silence, so the loudest sample is checked too.
    EXPECT_GT(SoundRecording::shared().peak(), 5000);
    AppTest::see("听书");
    AppTest::dontSee("语速：");
    EXPECT_TRUE(Listening::content().currentPageView()->selectionMaskView->highlightedRects().isEmpty());
    EXPECT_FALSE(AudioSession::shared().nowPlaying());
}

}

TEST_F(Listening, ReadsAChineseEpubToItsEnd) {
    bring("春江.epub", epub(chinese, 2, 7));
    hearFromSecondPageToEnd();
}

TEST_F(Listening, ReadsAnEnglishBookToItsEnd) {
    bring("River.epub",
          epub("The river rose in the night, and the moon came up from the sea. All on board were "
               "asleep, but he sat at the bow.",
               2, 7));
    hearFromSecondPageToEnd();
}

TEST_F(Listening, ReadsAGbkTextToItsEnd) {
    // "第一章", "第二章", and "床前明月光，疑是地上霜。"
    const std::string headings[] = {"\xB5\xDA\xD2\xBB\xD5\xC2", "\xB5\xDA\xB6\xFE\xD5\xC2"};
    const std::string verse = "\xB4\xB2\xC7\xB0\xC3\xF7\xD4\xC2\xB9\xE2\xA3\xAC"
                              "\xD2\xC9\xCA\xC7\xB5\xD8\xC9\xCF\xCB\xAA\xA1\xA3";
    std::string text;
    // Two chapters of seven paragraphs, as in the epubs. The verse is repeated four times in each
    // paragraph, to give the pages that hearFromSecondPageToEnd asks for.
    for (const std::string& heading : headings) {
        text += heading + '\n';
        for (int i = 0; i < 7; ++i)
            text += verse + verse + verse + verse + '\n';
    }
    bring("静夜思.txt", text);
    hearFromSecondPageToEnd();
}

TEST_F(Listening, ChineseHasItsTonesAndLatinLettersAreEnglish) {
    QString phonemes;
    // sync waits for the block, so phonemes is filled before it is checked.
    SpeechEngine::queue().sync([&] { phonemes = SpeechEngine::phonemes("床前明月光 call me"); });
    // The tones of the five syllables in order: 35 rises for 床, 前 and 明, 51 falls for 月 and 55 is
    // level for 光. The rest, up to the end of the string, is the English "call me".
    EXPECT_TRUE(phonemes.remove("_|").contains(QRegularExpression("35.+35.+35.+51.+55.+k'O:l m,i:$")))
        << phonemes.toStdString();
}

TEST_F(Listening, ATapPausesAndSpeedAndVoiceBeginTheParagraphAgainAndStay) {
    life([&] {
        bring("春江.epub", epub(chinese, 1, 7));
        listen();
        // Goes on from the heading, which is only a number, to a paragraph long enough to time.
        press(Qt::Key_MediaNext);
        const int start = spoken().startElementIndex;
        // Passes quarter seconds until the voice leaves the paragraph, 50 seconds at most, then
        // steps back so that the next measurement starts at its beginning.
        const auto secondsToItsEnd = [&] {
            const double before = heardSeconds();
            for (int i = 0; i < 200 && spoken().startElementIndex == start; ++i)
                pass(0.25);
            const double seconds = heardSeconds() - before;
            press(Qt::Key_MediaPrevious);
            return seconds;
        };
        const double usual = secondsToItsEnd();

        pass(6);
        tap(middle);
        see("语速：");
        const double heard = heardSeconds();
        pass(30);
        EXPECT_EQ(heardSeconds(), heard);
        tap("女声");
        // Six seconds of the paragraph had been heard before the tap. Going on from there would
        // take about six seconds less than usual, which the tolerance of 2 would not let through.
        EXPECT_NEAR(secondsToItsEnd(), usual, 2);

        pass(6);
        tap(middle);
        drag(first<ZQTTSControlToolBar>().speechRateSlider->thumbView(), {-150, 0});
        EXPECT_GT(secondsToItsEnd(), usual * 1.5);
    });
    life([&] {
        launch();
        tap("春江");
        listen();
        tap(middle);
        // Speed and voice are those chosen in the life before.
        EXPECT_EQ(first<ZQTTSControlToolBar>().speechRateSlider->value(), 1);
        EXPECT_EQ(first<UISegmentedControl>().selectedSegmentIndex(), 1);
        QUrl engine;
        // Catches the page that would open outside the app, and answers that it was opened.
        UIApplication::sharedApplication().openOutside = [&](const QUrl& page) {
            engine = page;
            return true;
        };
        tap("更多");
        EXPECT_EQ(engine, QUrl(SpeechEngine::installAddress));
        tap("返回");
        const double heard = heardSeconds();
        pass(5);
        EXPECT_EQ(heardSeconds(), heard);
    });
}

TEST_F(Listening, TheTimerCountsOnlyWhileSpeakingAndEndsWithItsMode) {
    // 160 paragraphs, so that the voice outlasts the timers of 15 minutes.
    bring("春江.epub", epub(chinese, 8, 20));
    listen();
    tap(middle);
    tap("15分");
    // With the bars in sight the voice is paused, so these 100 seconds take nothing off the timer.
    pass(100);
    see("15:00");
    tap(middle);
    // One minute of the first timer is used up before the mode ends.
    pass(60);
    press(Qt::Key_MediaStop);

    listen();
    tap(middle);
    tap("15分");
    tap(middle);
    // 880 of the new timer's 900 seconds. Had the first timer lived on, its 60 seconds would make
    // 940, and the voice would have stopped.
    pass(880);
    ASSERT_TRUE(reader().speech->isPlayingTTS()) << "the first timer would have ended by now";
    tap(middle);
    pass(100);
    tap(middle);
    ASSERT_TRUE(reader().speech->isPlayingTTS());
    // Speaking time is now 880 + 21 = 901 seconds, just over 900. The 100 paused seconds in
    // between don't count.
    pass(21);
    EXPECT_FALSE(reader().speech->isPlayingTTS());
    see("听书");
}

TEST_F(Listening, MediaKeysCrossChaptersAndACallInterrupts) {
    bring("春江.epub", epub(chinese, 2, 7));
    listen();
    EXPECT_FALSE(AudioSession::shared().nowPlaying().value().title.isEmpty());
    AudioSession::shared().beginInterruption();
    see("语速：");
    EXPECT_TRUE(content().speech.isPaused());
    AudioSession::shared().endInterruption();
    seeGo("语速：");

    for (int i = 0; i < 3; ++i) // to the book's beginning, and no further
        pressQuickly(Qt::Key_MediaPrevious);
    // A chapter has eight pieces, its heading and seven paragraphs. Nine steps from the first
    // heading pass the second chapter's heading and reach its paragraph 1.
    for (int paragraph = 1; paragraph <= 9; ++paragraph) // faster than pages are drawn
        pressQuickly(Qt::Key_MediaNext);
    press(Qt::Key_MediaPause);
    see("语速：");
    EXPECT_TRUE(spoken().text.trimmed().startsWith("1")) << spoken().text.toStdString();
    EXPECT_EQ(content().currentPageView()->page()->outline->outlineIndex, 1);
    // Back over the second heading to paragraph 7 of the first chapter. The step also ends the
    // pause, as the last two checks show.
    pressQuickly(Qt::Key_MediaPrevious);
    pressQuickly(Qt::Key_MediaPrevious);
    settle();
    EXPECT_TRUE(spoken().text.trimmed().startsWith("7")) << spoken().text.toStdString();
    EXPECT_EQ(content().currentPageView()->page()->outline->outlineIndex, 0);
    EXPECT_FALSE(content().speech.isPaused());
    dontSee("语速：");
}

TEST_F(Listening, EscapeLeavesTheBarsAndThenTheMode) {
    bring("春江.epub", epub(chinese, 2, 7));
    listen();
    tap(middle);
    see("语速：");
    press(Qt::Key_Escape);
    dontSee("语速：");
    // The first Escape closes the bars and lets the voice go on; only the second ends the mode.
    EXPECT_TRUE(reader().speech->isPlayingTTS() && !content().speech.isPaused());
    press(Qt::Key_Escape);
    EXPECT_FALSE(reader().speech->isPlayingTTS());
    see("听书");
}

TEST_F(Listening, TheWayBackFromAJumpWaitsForTheVoiceToEnd) {
    bring("春江.epub", epub(chinese, 4, 7));
    // Keeps the first page as the place to return to, so it has to come before the jump.
    content().keepWayBack();
    content().gotoPageNumber(content().pageCount() - 1);
    see("返回原处");
    listen();
    dontSee("返回原处");
    reader().speech->turnOffTTSBtnClicked();
    tap(middle);
    tap("返回原处");
    EXPECT_EQ(content().currentPageNumber(), 0);
}

TEST_F(Listening, ABookMayForbidIt) {
    // The ban stands in the book's own metadata.
    bring("春江.epub", epub(chinese, 1, 2, "<meta name='ZQ-TTS' content='false'/>"));
    listen();
    EXPECT_EQ(hud(), "因版权方要求，该书暂不支持语音功能。");
    EXPECT_FALSE(reader().speech->isPlayingTTS());
}

TEST_F(Listening, AMissingLibraryIsOfferedForInstalling) {
    // Set before listen, so that starting the voice finds no library.
    SpeechEngine::libraryName = "no-such-voice";
    bring("春江.epub", epub(chinese, 1, 2));
    listen();
    see("未安装eSpeak NG");
    tap("暂不安装");
    EXPECT_FALSE(reader().speech->isPlayingTTS());
}

TEST_F(Listening, PassesSilentChaptersAndFollowsAParagraphOverSeveralPages) {
    std::string endless;
    for (int i = 0; i < 14; ++i)
        endless += chinese;
    // Two chapters with nothing to say, then an empty paragraph, a rule, loose text outside any
    // paragraph, and one paragraph long enough for several pages.
    bring("春江.epub", engine::test::EpubBuilder()
                           .page("1.xhtml", "<img src='none.png'/>")
                           .page("2.xhtml", "")
                           .page("3.xhtml", "<p><br/></p><hr/>江水<p>" + endless + "</p>")
                           .archive());
    listen();
    pass(5);
    const QList<int> pages = pagesHeard();
    ASSERT_GE(pages.size(), 3);
    EXPECT_EQ(pages.last(), content().pageCount());
    // No page is skipped or shown twice: pages 3 to 6, for instance, must give 6 - 3 + 1 = 4
    // entries.
    EXPECT_EQ(pages.last() - pages.first() + 1, pages.size());
    see("听书");
}
