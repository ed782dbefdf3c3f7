/*
 * Plays films and sounds made here or taken from fixtures, and checks what a user would see or
 * hear: pictures counted by signal, sound measured by listen and SoundRecording, and the player's
 * status afterwards. Time advances through pass and listen, so positions are compared with the
 * seconds that went by. Two tests switch the recording off and choose a sound device through the
 * environment before they start playing. Others feed in unsuitable files or kill the helper
 * processes, and then look at what is left running or can still play.
 */
#include "tests/app/Media/MediaBook.h"
#include "tests/app/support/FileHosts.h"

#include "app/Common/AudioManager.h"
#include "app/Reader/Media/ZQNetMediaPlayer.h"
#include "platform/core/Files.h"
#include "platform/services/media/MediaPlayback.h"
#include "standin/StandIn.h"

#include <QBuffer>
#include <QDataStream>
#include <QThread>
#include <QtEndian>

#include <csignal>

namespace {
// A silent Matroska film, each of whose pictures says at which millisecond it is to be shown.
QByteArray filmOf(const QList<int>& times) {
    // The width of the argument's type decides how many bytes come out, so callers choose the
    // type: quint8(0) gives one byte, qint16(time) two. Matroska stores its numbers big-endian.
    const auto number = [](auto value) {
        value = qToBigEndian(value);
        return QByteArray(reinterpret_cast<const char*>(&value), sizeof value);
    };
    // An element is its id, its size and its content, and nests by being passed as another's
    // content. The size takes eight bytes here: the leading 01 announces that width and the other
    // seven hold the value, so 16 bytes of content are written as 01 00 00 00 00 00 00 10.
    const auto element = [&](const char* id, const QByteArray& content) {
        constexpr quint64 inEightBytes = quint64(1) << 56;
        return QByteArray::fromHex(id) + number(inEightBytes | quint64(content.size())) + content;
    };
    constexpr quint16 side = 16;
    QImage picture(side, side, QImage::Format_RGB32);
    picture.fill(Qt::red);
    QBuffer jpeg;
    picture.save(&jpeg, "JPEG");
    // The cluster's own time is zero, so the signed 16-bit offset in each block is the picture's
    // whole time and must not exceed 32,767. Without a scale in the file Matroska counts in
    // milliseconds. In a block, 81 names track 1 and 80 marks a key picture, which holds for each
    // since each is a complete JPEG.
    QByteArray pictures = element("e7", number(quint8(0)));
    for (const int time : times)
        pictures += element("a3", "\x81" + number(qint16(time)) + "\x80" + jpeg.data());
    const QByteArray one = number(quint8(1));
    const QByteArray track = element("d7", one) + element("73c5", one) + element("83", one) +
                             element("86", "V_MJPEG") +
                             element("e0", element("b0", number(side)) + element("ba", number(side)));
    return element("1a45dfa3", element("4282", "matroska")) +
           element("18538067", element("1654ae6b", element("ae", track)) + element("1f43b675", pictures));
}
}

TEST_F(Media, AFilmShowsAllItsPicturesWhateverTimesTheyClaim) {
    // One series runs at 30 pictures a second (0, 33, 66 up to 1966 ms), one claims 500 ms for all
    // 60, and one runs in steps of 40 ms except that its eighth picture claims 30,000 ms instead
    // of 280. That odd one is why the last series expects 59.
    QList<int> usual, same, oneFarAhead;
    for (int picture = 0; picture < 60; ++picture) {
        usual << picture * 1000 / 30;
        same << 500;
        oneFarAhead << (picture == 7 ? 30'000 : picture * 40);
    }
    for (const auto& [times, expected] : {std::pair{usual, 60}, {same, 60}, {oneFarAhead, 59}}) {
        int shown = 0;
        const auto film = make<MediaPlayback>(MediaSource::at(write("film.mkv", filmOf(times))));
        QObject::connect(film.get(), &MediaPlayback::pictureChanged, [&] { ++shown; });
        film->play();
        // At most 400 steps of 0.01, four seconds in all: enough for the last regular picture at
        // 2360 ms, far too short to reach 30,000.
        for (int moment = 0; moment < 400 && !film->hasEnded(); ++moment)
            pass(0.01);
        // The eighth time tells the series apart in a failure message: 233, 500 or 30000.
        EXPECT_EQ(shown, expected) << times[7];
    }
}

TEST_F(Media, TheSoundCardGetsEverySampleOnce) {
    const QString file = write("heard.raw", "");
    qputenv("VELMORA_SOUND_DEVICE", "file:FILE=" + file.toUtf8() + ",FORMAT=raw");
    SoundRecording::shared().isOn = false;
    // Rising values make a lost, repeated or swapped sample visible in the file. 20,000 samples at
    // 8000 a second last 2.5 seconds, and at two bytes each fill 40,000 bytes.
    SoundSamples samples(20'000);
    std::iota(samples.begin(), samples.end(), 0);
    {
        const auto stream = make<SoundStream>(SoundFormat{8000, 1});
        stream->append(samples);
        stream->play();
        pass(1);
        EXPECT_NEAR(stream->position(), 1, 0.1);
        pass(2);
        // Three seconds have passed, but the position stops at the length of the sound, 2.5, and
        // doesn't run on with the clock.
        EXPECT_EQ(stream->position(), 2.5);
    }
    settle(); // the card closes beside
    EXPECT_TRUE(Files::read(file) == QByteArray(reinterpret_cast<const char*>(samples.constData()), 40'000));
}

TEST_F(Media, WithoutASoundCardPlayingTakesItsTime) {
    qputenv("VELMORA_SOUND_DEVICE", "absent");
    SoundRecording::shared().isOn = false;
    player().playMediaWithFilePath(fixture("tone.mp3"));
    pass(3.5);
    EXPECT_EQ(int(player().playedMediaDuration()), 3);
    pass(7);
    EXPECT_EQ(player().playedMediaDuration(), player().mediaDuration());
}

TEST_F(Media, AListOfOtherMediaOpensNoFile) {
    // The tone is a playable file beside the lists, so the silence below can't come from a missing
    // file. The four sources name it through a local playlist, a concat script, the same playlist
    // from the server and the concat protocol.
    const QByteArray tone = write("tone.mp3", bytesOf("tone.mp3")).toUtf8();
    const QByteArray list =
        "#EXTM3U\n#EXT-X-TARGETDURATION:10\n#EXTINF:10,\nfile:" + tone + "\n#EXT-X-ENDLIST\n";
    serve(list);
    for (const QString& source :
         {write("list.m3u8", list), write("list.ffconcat", "ffconcat version 1.0\nfile tone.mp3\n"),
          seller.address("/list.m3u8"), QString("concat:" + tone)}) {
        player().playMediaWithFilePath(source);
        EXPECT_EQ(listen(1).seconds(), 0) << source.toStdString();
        EXPECT_EQ(player().status(), ZQMediaPlayer::Stopped);
    }
}

TEST_F(Media, WhatIsNoMediumOrEndsItsProgramLetsTheNextOnePlay) {
    // A WAV header by hand: 16 bytes of format after the size field, little-endian, with the byte
    // rate equal to the sample rate because a sample is one byte. At 2 bytes a second the 1000
    // bytes present would last 500 seconds, while the data chunk claims 2,147,483,647 bytes.
    QByteArray slowest = "RIFF....WAVEfmt ";
    QDataStream wave(&slowest, QIODevice::Append);
    wave.setByteOrder(QDataStream::LittleEndian);
    constexpr quint16 plain = 1, channels = 1, bits = 8;
    constexpr quint32 headSize = 16, rate = 2;
    wave << headSize << plain << channels << rate << rate << channels << bits;
    slowest += QByteArray("data\xff\xff\xff\x7f", 8) + QByteArray(1000, 'a');
    const QByteArray drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>";
    const auto expectTone = [] {
        player().playMediaWithFilePath(fixture("tone.mp3"));
        EXPECT_NEAR(listen(1).pitch(), 440, 10);
    };
    for (const QString& file : {write("slowest.wav", slowest), write("film.mp4", drawing)}) {
        player().playMediaWithFilePath(file);
        EXPECT_EQ(listen(1).seconds(), 0) << file.toStdString();
        EXPECT_EQ(player().status(), ZQMediaPlayer::Stopped);
        // Playing a good file after each bad one shows that the failure left the player usable.
        expectTone();
    }
    settle(); // the next one has started, too
    for (const qint64 host : runningFileHosts())
        ::kill(pid_t(host), SIGKILL);
    // SIGKILL is only sent by then; the processes disappear from the list some time after the call
    // returns.
    while (!runningFileHosts().isEmpty()) // a moment later
        QThread::msleep(1);
    pass(5);
    EXPECT_EQ(player().status(), ZQMediaPlayer::Stopped);
    expectTone();
}

// The process numbers are remembered in the first life, as the variables of a killed application
// are gone in the second.
TEST_F(Media, ItsProgramsEndWithAKilledApplication) {
    life([&] {
        player().playMediaWithFilePath(fixture("film.mp4"));
        listen(1);
        QVariantList hosts;
        for (const qint64 host : runningFileHosts())
            hosts << host;
        // With no host noted, the loop in the second life would check nothing and pass.
        EXPECT_FALSE(hosts.isEmpty());
        remember("hosts", hosts);
        kill();
    });
    life([] {
        // Signal 0 is not delivered; the call only reports whether the process can still be
        // signalled, so a failure means it has gone.
        for (const QVariant& host : remembered("hosts").toList())
            EXPECT_TRUE(waitUntil([&] { return ::kill(pid_t(host.toLongLong()), 0) != 0; }));
    });
}

TEST_F(Media, AShortSoundEndsOrRepeatsUntilItIsStopped) {
    struct Listener : QObject, SoundObserver {
        void onSoundFinishedPlaying(const QString& name) override { finished << name; }
        QStringList finished;
    } listener;
    AudioManager& sounds = AudioManager::getAudioManager();
    sounds.addObserver(&listener);
    // The unknown name is neither heard nor reported: the two seconds and the single entry in
    // finished belong to praySticks.mp3 alone.
    sounds.playSound("unknown.mp3", 1);
    sounds.playSound("praySticks.mp3", 1);
    EXPECT_NEAR(listen(5).seconds(), 2, 0.1);
    const int loud = SoundRecording::shared().peak();
    EXPECT_GT(loud, 5000);

    // The second call meets a sound that is already repeating. It halves the volume, yet the sound
    // goes on for all five seconds instead of ending after two.
    sounds.playSound("praySticks.mp3", true, 1);
    sounds.playSound("praySticks.mp3", 0.5);
    EXPECT_NEAR(listen(5).seconds(), 5, 0.3);
    EXPECT_NEAR(SoundRecording::shared().peak(), loud / 2, 100);
    sounds.stopSound("praySticks.mp3");
    EXPECT_EQ(listen(1).seconds(), 0);
    // The one entry comes from the first, unrepeated playing; neither the repeats nor stopSound
    // add another.
    EXPECT_EQ(listener.finished, QStringList{"praySticks.mp3"});
}

TEST_F(Media, TheNetPlayerPlaysToTheEndAndPauses) {
    for (const auto& [name, pitch, buffer] : {std::tuple{"tone.mp3", 440, 4.0}, {"film.mp4", 300, 0.4}}) {
        const auto net = ZQNetMediaPlayer::sharedMediaPlayer().playMediaWithFilePath(fixture(name));
        pass(1);
        EXPECT_DOUBLE_EQ(net->maxBufferedDuration(), buffer);
        EXPECT_NEAR(listen(3).pitch(), pitch, 15) << name;
        EXPECT_NEAR(SoundRecording::shared().seconds(), 3, 0.3) << name;
        // The fixtures sound twice as high in their later part, so the doubled pitch proves that
        // the jump to second 6 took place. The end comes within the seven seconds listened to, and
        // leaves the player Paused rather than Stopped.
        net->updatePosition(6, true);
        EXPECT_NEAR(listen(7).pitch(), 2 * pitch, 20) << name;
        EXPECT_EQ(net->status(), ZQNetMediaPlayer::Paused) << name;
    }
}
