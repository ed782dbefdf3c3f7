#include "tests/app/Media/MediaBook.h"

#include "app/Reader/Media/MediaPage.h"
#include "app/Services/OpenBooks/Kernel/ZQClickResult.h"
#include "platform/core/Files.h"
#include "standin/StandIn.h"
#include "tests/engine/support/EpubBuilder.h"

namespace {
QByteArray loudspeaker() {
    const auto paint = [](QPainter& painter) {
        painter.fillRect(QRectF(0, 0, 24, 24), QColor("#2390EC"));
        UIImage::imageNamed("movie_play").drawInRect(painter, {0, 0, 24, 24});
    };
    return UIImage::draw({24, 24}, paint).pngData();
}
}

QString Media::fixture(const QString& name) {
    return QCoreApplication::applicationDirPath() + "/tests/app/Media/" + name;
}

QByteArray Media::bytesOf(const QString& name) { return Files::read(fixture(name)).value(); }

QByteArray Media::noise() {
    // The fixed seed gives the same bytes in each run.
    QRandomGenerator random(7);
    QByteArray bytes;
    while (bytes.size() < 20'000)
        bytes += char(random.bounded(256));
    return bytes;
}

const SoundRecording& Media::listen(double seconds) {
    // Drops what was recorded earlier, so pitch, peak and length describe these seconds alone.
    SoundRecording::shared().samples.clear();
    pass(seconds);
    return SoundRecording::shared();
}

QString Media::write(const QString& name, const QByteArray& content) {
    return QString::fromStdString(folder.write(name.toStdString(), content.toStdString()));
}

void Media::serve(const QByteArray& content, int status) { seller.setRawAnswer({status, {}, content}); }

void MediaBook::read(const QString& video, const QString& secondAudio) {
    QString body =
        QString("<h2>春江花月夜</h2>"
                "<p><audio src='first/audio/tone.mp3' controls='controls'><img src='a.png'/></audio>朗诵</p>"
                "<video src='%1' controls='controls' width='640' height='360'></video>"
                "<p><audio src='%2' controls='controls'><img src='a.png'/></audio>伴奏</p>")
            .arg(video, secondAudio);
    // Thirty paragraphs make the text longer than one page, so that tests can turn to the next.
    body += QString("<p>滟滟随波千万里，何处春江无月明。江流宛转绕芳甸，月照花林皆似霰。</p>").repeated(30);
    // Both audios are called tone.mp3, but the second holds the bytes of the film. A mix-up of the
    // two can therefore be heard: 300 Hz instead of 440.
    engine::test::EpubBuilder book;
    book.page("1.xhtml", body.toStdString())
        .file("first/audio/tone.mp3", "audio/mpeg", bytesOf("tone.mp3").toStdString())
        .file("other/audio/tone.mp3", "audio/mpeg", bytesOf("film.mp4").toStdString())
        .file("a.png", "image/png", loudspeaker().toStdString())
        .file("film.mp4", "video/mp4", bytesOf("film.mp4").toStdString())
        .file("noise.mp3", "audio/mpeg", noise().toStdString());
    openFromOutside(write("春江.epub", QByteArray::fromStdString(book.archive())));
    // The page has to be rendered before its media can be found by position.
    ASSERT_TRUE(waitUntil([] { return PageRenderer::isPageViewLoaded(content().currentPageView()); }));
    settle();
}

// Tries points 8 apart, row by row, until a click there would hit a medium whose address ends as
// asked. The result is the whole bounds of the medium in window coordinates, not the point that
// was hit.
QRectF MediaBook::rectOfMedium(const QString& sourceEnd) const {
    const ZQEpubContentViewController& pages = content();
    const ZQPageView& view = *pages.currentPageView();
    ZQEpubKernel& kernel = *pages.epubKernel();
    for (int y = 0; y < view.height(); y += 8)
        for (int x = 0; x < view.width(); x += 8)
            if (const auto click = kernel.clickOnPage(*view.page(), QPointF(x, y));
                click && click->url.endsWith(sourceEnd))
                return view.convertRectToView(click->bounds, nullptr);
    giveUp("The page has no medium " + sourceEnd);
}

void MediaBook::tapMedium(const QString& sourceEnd) { tap(rectOfMedium(sourceEnd).center()); }

void MediaBook::dragThumbTo(double part) {
    // The part runs from 0 at the left end to 1 at the right, and the drag covers the distance
    // from the thumb to that place. With the left edge at 100, a width of 200 and the thumb at
    // 120, a part of 0.65 means x = 230, a drag of 110.
    const auto* slider = static_cast<UISlider*>(see("播放进度"));
    const QPointF thumb = onScreen(slider->thumbView()).center();
    drag(thumb, {onScreen(slider).left() + slider->width() * part - thumb.x(), 0});
}
