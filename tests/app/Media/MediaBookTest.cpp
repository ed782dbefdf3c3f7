/*
 * Plays the audios and the video of a book in the reader and judges them by what is heard, seen
 * and reported. The pitch tells which file is playing and which half of it, the colour does the
 * same for the film's picture, and an empty recording means silence. Tests read the book first,
 * then set the server's answer and the kind of network, and tap the medium last, because the tap
 * is what starts loading.
 */
#include "tests/app/Media/MediaBook.h"

#include "app/Reader/Media/ZQMediaFileHandler.h"
#include "app/Reader/Media/ZQVideoPlayerViewController.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "platform/core/Sandbox.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIScreen.h"
#include "standin/StandIn.h"

namespace {
const QString firstAudio = "first/audio/tone.mp3", question = "允许使用移动流量观看在线视频";
}

TEST_F(MediaBook, AnAudioPlaysPausesSeeksAndEnds) {
    read();
    tapMedium(firstAudio);
    see("正在播放");
    EXPECT_NEAR(listen(2).pitch(), 440, 10);

    tap("暂停");
    see("暂停中");
    // The whole seconds of the position; the leading zero is right as long as it stays below ten.
    see(QString("00:0%1/00:10").arg(int(player().player()->position())));
    EXPECT_EQ(listen(2).seconds(), 0);
    // 0.65 of ten seconds is 6.5, shown as 00:06. That lies in the second half, hence 880 Hz
    // afterwards.
    dragThumbTo(0.65);
    see("00:06/00:10");
    tap("播放");
    EXPECT_NEAR(listen(1).pitch(), 880, 15);

    // One second has been heard since 6.5, so roughly 2.5 of the ten are left. Listening for five
    // shows that the sound stops by itself.
    EXPECT_NEAR(listen(5).seconds(), 2.7, 0.4);
    seeGo("正在播放");
    EXPECT_EQ(player().status(), ZQMediaPlayer::Stopped);
}

TEST_F(MediaBook, SoundGoesOnBehindTheButtonAndEndsWithTheReader) {
    read();
    tapMedium(firstAudio);
    // A tap beside the panel closes it but not the sound, which continues behind a small button.
    tap(outside);
    dontSee("正在播放");
    EXPECT_EQ(onScreen(see("音频")), QRectF(315, 587, 40, 40));
    swipe({187, 540}, leftwards);
    EXPECT_EQ(content().currentPageNumber(), 1);
    EXPECT_GT(listen(1).peak(), 10'000);
    tap("音频");
    see("正在播放");
    tap(outside);

    // Unlike turning the page, closing the reader has to silence the audio.
    top<ZQReaderViewController>().close();
    settle();
    EXPECT_EQ(listen(1).seconds(), 0);
}

TEST_F(MediaBook, TheSameAudioGoesOnAndAnotherOfTheSameNameTakesItsPlace) {
    read();
    tapMedium(firstAudio);
    pass(2);
    tap(outside);
    tapMedium(firstAudio);
    // Starting again from the beginning would put the position near 0.
    EXPECT_GE(player().playedMediaDuration(), 2);
    tap(outside);
    tapMedium("other/audio/tone.mp3");
    // 300 Hz is the film's sound, stored under the second tone.mp3. 440 would mean that the first
    // audio had gone on because the names are alike.
    EXPECT_NEAR(listen(1).pitch(), 300, 10);
    tap("停止");
    dontSee("音频");
    EXPECT_EQ(listen(1).seconds(), 0);
}

TEST_F(MediaBook, AWebAudioFollowsOneOfTheBook) {
    read("film.mp4", seller.address("/web.mp4"));
    tapMedium(firstAudio);
    tap(outside);
    serve(bytesOf("film.mp4"));
    // On mobile data a web audio plays at once; the question is put for videos.
    Reachability::shared().pretend(Reachability::Mobile4G);
    tapMedium("web.mp4");
    EXPECT_NEAR(listen(1).pitch(), 300, 10);
}

TEST_F(MediaBook, AVideoPlaysOverItsElementAndAcrossTheScreen) {
    read();
    tapMedium(firstAudio);
    tap(outside);
    const QRectF element = rectOfMedium("film.mp4");
    const QPointF inPicture = element.center() - QPointF(0, 20);
    tap(element.center());
    dontSee("音频");
    EXPECT_EQ(onScreen(&first<ZQVideoView>()), element);
    // The first half of the film is red and sounds at 300 Hz; after the jump to 6.5 seconds it is
    // blue and sounds at 600 Hz.
    EXPECT_GT(colorAt(inPicture).red(), 200);
    EXPECT_NEAR(listen(1).pitch(), 300, 10);

    tap("全屏");
    EXPECT_EQ(onScreen(&first<ZQVideoView>()), QRectF(0, 0, 667, 375));
    tap("退出全屏");
    EXPECT_EQ(onScreen(&first<ZQVideoView>()), element);
    tap("全屏");
    // Escape has to lead back to the same place on the page as the button does.
    press(Qt::Key_Escape);
    settle();
    EXPECT_EQ(onScreen(&first<ZQVideoView>()), element);
    dragThumbTo(0.65);
    EXPECT_GT(colorAt(inPicture).blue(), 200);
    EXPECT_LT(colorAt(inPicture).red(), 50);
    EXPECT_NEAR(listen(1).pitch(), 600, 15);
    // Dragging the thumb must not count as a swipe that turns the page.
    EXPECT_EQ(content().currentPageNumber(), 0);

    tap(rightSide);
    EXPECT_EQ(content().currentPageNumber(), 1);
    EXPECT_EQ(listen(1).seconds(), 0);
}

TEST_F(MediaBook, AVideoThatEndsInFullScreenLeadsBackToThePage) {
    read();
    tapMedium("film.mp4");
    tap("全屏");
    // One second longer than the film, so it ends while it still fills the screen.
    pass(11);
    settle();
    EXPECT_TRUE(all<ZQVideoView>().isEmpty());
    EXPECT_FALSE(isLandscape(UIScreen::mainScreen().orientation()));
    EXPECT_EQ(content().view()->size(), QSizeF(375, 667));
}

TEST_F(MediaBook, AWebVideoAsksAboutMobileDataUntilTheAnswerIsTicked) {
    // Both starts run the same steps, so the only difference between them is the answer remembered
    // from the first.
    const auto readOnTheRoad = [&] {
        read(seller.address("/web.mp4"));
        serve(bytesOf("film.mp4"));
        Reachability::shared().pretend(Reachability::Mobile4G);
        tapMedium("web.mp4");
    };
    life([&] {
        readOnTheRoad();
        see(question);
        // Declined without the tick, the answer holds for this one time, and the next tap asks
        // again.
        tap("不使用");
        EXPECT_TRUE(all<ZQVideoView>().isEmpty());
        tapMedium("web.mp4");
        tap("以后不再提示");
        tap("使用");
        EXPECT_NEAR(listen(1).pitch(), 300, 10);
        dragThumbTo(0.65);
        EXPECT_NEAR(listen(1).pitch(), 600, 15);
    });
    life([&] {
        readOnTheRoad();
        dontSee(question);
        EXPECT_NEAR(listen(1).pitch(), 300, 10);
    });
}

TEST_F(MediaBook, WhatCannotBePlayedSaysSo) {
    read(seller.address("/web.mp4"), "noise.mp3");
    const auto expectMessage = [&](const QString& medium, const QString& message) {
        tapMedium(medium);
        EXPECT_EQ(hud(), message);
        EXPECT_EQ(player().status(), ZQMediaPlayer::Stopped);
        dontSee("播放进度");
        // Lets the message disappear, so the next case cannot mistake it for its own.
        pass(5);
        settle();
    };
    expectMessage("noise.mp3", "无法播放该音频");
    serve("", 404);
    expectMessage("web.mp4", "无法播放该视频");
    // This time the server answers with success, but the content is no film; the message is the
    // same as for the 404.
    serve(noise());
    expectMessage("web.mp4", "无法播放该视频");
    Reachability::shared().pretend(Reachability::None);
    expectMessage("web.mp4", "无可用的网络！");

    Reachability::shared().pretend(Reachability::Mobile4G);
    tapMedium("web.mp4");
    // With the tick, the refusal is remembered: the next tap explains where to change it instead
    // of asking.
    tap("以后不再提示");
    tap("不使用");
    expectMessage("web.mp4", "已禁用移动网络观看视频，请到个人中心->通用->设置中更改");
}

TEST_F(MediaBook, ACopyStaysInTheBooksFolderAndIsWholeOrMissing) {
    // The closing slash matters: without it, a neighbouring folder whose name begins with 123
    // would pass too.
    const QString home = Sandbox::caches() + "/MediaCache/123/";
    // Sources that climb upwards or start at the root still have to end up inside the book's
    // folder. The path is cleaned before the comparison, since one with ".." left in it could
    // begin correctly and yet point elsewhere.
    for (const char* source : {"a.mp3", "../a.mp3", "../../..", "x/../../a.mp3", "/etc/passwd"})
        EXPECT_TRUE(
            QDir::cleanPath(ZQMediaFileHandler::cacheFilePathForFile(source, "123.epub")).startsWith(home))
            << source;

    read();
    // Declared outside the callback, which fills it later; it has to live until settle() has let
    // the work finish.
    QString copy;
    ZQMediaFileHandler::handleMediaFileAsynchronously("missing.mp3", false, "123", content().epubKernel(),
                                                      nullptr, [&](const QString& path) { copy = path; });
    settle();
    // A path is reported even for a file that the book does not have, but the folder must hold
    // nothing, not even a part of a copy.
    ASSERT_TRUE(copy.startsWith(home));
    EXPECT_TRUE(QFileInfo(copy).dir().isEmpty());
}

TEST_F(MediaBook, TheCopiesOfItsFilmsGoWithABook) {
    read();
    tapMedium(firstAudio);
    // Taken while the reader is open, because content() needs it on top.
    const QString bookId = content().readBook->bookId;
    const QString copies = ZQBookFileManager::mediaFolderOfBook(bookId);
    // Playing the audio has created the folder; without this check, its absence at the end would
    // prove nothing.
    EXPECT_TRUE(QFileInfo::exists(copies));
    top<ZQReaderViewController>().close();
    settle();
    ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(bookId);
    EXPECT_FALSE(QFileInfo::exists(copies));
}
