/*
 * Draws the tile of a chapter and keeps it in step with the chapter's state. setOutline binds the
 * tile to a chapter and listens to its changed signal; each signal runs setCellStatus, which works
 * out the colours, icons and progress afresh, so a reused tile keeps no look of its former
 * chapter.
 */
#include "app/Reader/CartoonDownload/ZQCartoonDownloadCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCartoonDownloadCell)
REGISTER_CLASS(ZQCartoonHeaderReusableView)

namespace {
constexpr double tileBorder = 2;
constexpr QColor greyBorder(204, 207, 212), tileRed(255, 78, 78), lightRed(255, 142, 142),
    textGrey(86, 94, 107), downloadedGrey(230, 230, 230), tileWhite(255, 255, 255), noBorder(0, 0, 0, 0);

struct TileStyle {
    QColor border, background, number;
};

// The first case that fits wins. While editing, the mark alone decides, so a finished and a
// waiting chapter look alike.
TileStyle styleOf(const ZQCartoonChapter& state, bool isEdited, bool showsProgress) {
    if (isEdited && state.editStatus() == ZQCartoonChapter::MarkedForDeletion)
        return {tileRed, lightRed, tileWhite};
    if (isEdited) return {greyBorder, tileWhite, textGrey};
    if (state.chapterStatus() == ZQCartoonChapter::Selected) return {tileRed, tileRed, tileWhite};
    if (state.isFileExist()) return {noBorder, downloadedGrey, textGrey};
    // The progress layer paints a frame of its own, so the tile leaves out its border while that
    // layer shows.
    return {showsProgress ? noBorder : greyBorder, tileWhite, textGrey};
}
}

void ZQCartoonDownloadProgressLayer::setProgress(float progress) {
    part = progress;
    setNeedsDisplay();
}

void ZQCartoonDownloadProgressLayer::drawInContext(QPainter& painter, const QRectF&) {
    const QRectF inside = bounds().adjusted(tileBorder, tileBorder, -tileBorder, -tileBorder);
    painter.fillRect(bounds(), greyBorder);
    painter.fillRect(inside, tileWhite);
    if (part <= 0) return;
    // At least as wide as the frame, so that the slightest progress can be seen: on a tile 100
    // wide, 0.01 would be 1 and becomes 2, while 0.5 gives 50.
    const QRectF done(0, 0, std::max(tileBorder, bounds().width() * part), bounds().height());
    painter.fillRect(done, tileRed);
    // Cut to the inside, so that the frame around the finished part keeps the stronger red.
    painter.fillRect(done & inside, lightRed);
}

void ZQCartoonDownloadCell::awakeFromNib() {
    UICollectionViewCell::awakeFromNib();
    setBorderWidth(tileBorder);
    progressView->layer()->addSublayer(progressLayer);
}

void ZQCartoonDownloadCell::layoutSubviews() {
    UICollectionViewCell::layoutSubviews();
    // A sublayer doesn't resize with its view, so it is fitted at each layout.
    progressLayer->setFrame(bounds());
}

void ZQCartoonDownloadCell::setOutline(const Ref<ZQOutline>& chapter, bool myDownload) {
    // Without a chapter the tile stays as it was, still following the former one.
    if (!chapter) return;
    outline = chapter;
    isMyDownload = myDownload;
    // Tiles are reused: without this, the former chapter would go on redrawing a tile that now
    // shows another.
    disconnect(observation);
    observation = connect(&cartoonChapter(*chapter), &ZQCartoonChapter::changed, this,
                          &ZQCartoonDownloadCell::setCellStatus);
    chapterLabel->setText(QString::number(chapter->outlineIndex + 1));
    setCellStatus();
}

void ZQCartoonDownloadCell::setCellStatus() {
    const ZQCartoonChapter& state = cartoonChapter(*outline);
    const ZQCartoonChapter::Status status = state.chapterStatus();
    const bool isEdited = isMyDownload && state.editStatus() != ZQCartoonChapter::NotEditing;
    // Relies on Queued, Downloading and Paused standing next to each other in the enum.
    const bool isOnItsWay = status >= ZQCartoonChapter::Queued && status <= ZQCartoonChapter::Paused;
    const bool showsProgress = isMyDownload && isOnItsWay && !isEdited;

    const TileStyle style = styleOf(state, isEdited, showsProgress);
    setBorderColor(style.border);
    setBackgroundColor(style.background);
    chapterLabel->setTextColor(style.number);

    freeImageView->setHidden(isMyDownload || !(outline->isFree || outline->isTimeFree));
    freeImageView->setImage(UIImage::imageNamed(
        status == ZQCartoonChapter::Selected ? "reader_cartoon_free_r" : "reader_cartoon_free_g"));
    downloadImageView->setHidden(isMyDownload || !isOnItsWay);
    progressView->setHidden(!showsProgress);
    progressLayer->setProgress(state.downloadProgress());
    puaseImageView->setHidden(!showsProgress || status != ZQCartoonChapter::Paused);
}

#include "moc_ZQCartoonDownloadCell.cpp"
