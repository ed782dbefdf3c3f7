#pragma once

#include "app/Reader/Media/ZQMediaPlayer.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "platform/services/sound/SoundRecording.h"
#include "tests/app/support/AppTest.h"
#include "tests/engine/support/TemporaryFolder.h"

// tone.mp3 sounds 440 Hz and then 880 Hz; film.mp4 is red with 300 Hz and then blue with 600 Hz. Each half
// takes five seconds (tools/make-media).
struct Media : AppTest {
    static QString fixture(const QString& name);
    static QByteArray bytesOf(const QString& name);
    static QByteArray noise();
    static const SoundRecording& listen(double seconds); // to these seconds alone
    static ZQMediaPlayer& player() { return ZQMediaPlayer::sharedMediaPlayer(); }

    engine::test::TemporaryFolder folder;
    QString write(const QString& name, const QByteArray& content);
    void serve(const QByteArray& content, int status = 200); // at every address
};

// A book whose first page has two audios and a video.
struct MediaBook : Media {
    static constexpr QPointF rightSide{350, 600}, outside{187, 640};

    void read(const QString& video = "film.mp4", const QString& secondAudio = "other/audio/tone.mp3");
    void tapMedium(const QString& sourceEnd);
    QRectF rectOfMedium(const QString& sourceEnd) const;
    static void dragThumbTo(double part);
    static ZQEpubContentViewController& content() {
        return *top<ZQReaderViewController>().contentViewController;
    }
};
