/*
 * Shows one comic page in a grid cell. showPage hands the decoding to a render operation, and the
 * picture comes back on the main queue, where it is set only if that render is still the cell's
 * own. stopRendering breaks this tie, so a cell that is given another page or reused does not take
 * a late picture. Whether the page is bookmarked is kept solely in the position of the ribbon.
 */
#include "app/Reader/Cartoon/ZQCartoonPageView.h"

#include "platform/core/Queue.h"

namespace {
// In a format that is drawn without being converted.
QImage decodePage(ZQCartoonKernel& kernel, const QString& path) {
    QImage image = kernel.imageWithFilePath(path);
    image.convertTo(image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    return image;
}
}

ZQCartoonPageView::ZQCartoonPageView()
    : ZQGridViewCell(identifier),
      imageView(make<UIImageView>()),
      ribbon(make<UIImageView>(UIImage::imageNamed("reader_page_bookmark"))) {
    setClipsToBounds(true);
    setUserInteractionEnabled(false);
    imageView->setContentMode(ScaleAspectFit);
    imageView->setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    addSubview(imageView);
    // Starts above the top edge, where clipping hides it, so a new cell counts as having no
    // bookmark.
    ribbon->setY(-ribbon->height());
    addSubview(ribbon);
}

void ZQCartoonPageView::layoutSubviews() {
    ZQGridViewCell::layoutSubviews();
    imageView->setFrame(bounds());
    ribbon->setX(width() - ribbon->width() - 10);
}

bool ZQCartoonPageView::shows(qint64 outlineIndex, qint64 pageIndex) const {
    return page.outlineIndex == outlineIndex && page.pageIndex == pageIndex;
}

// A render goes by its page: places in the grid shift when a serial grows at its front.
void ZQCartoonPageView::showPage(const ZQImageInfo& info, const Ref<ZQCartoonKernel>& kernel) {
    stopRendering();
    // Kept even when there is no path to decode, so shows and imageInfo answer for the new page at
    // once.
    page = info;
    if (info.imagePath.isEmpty()) return;
    const auto decode = [this, cell = Context(this), kernel, path = info.imagePath](ZQRenderOperation& self) {
        const QImage image = decodePage(*kernel, path);
        self.setIsFinishUsingKernel(true);
        mainQueue(cell, [this, image, finished = Ref(&self)] {
            if (finished != render) return; // the cell has another page by now
            render = nullptr;
            if (!image.isNull()) imageView->setImage(UIImage(image, UIImage::screenScale));
        });
    };
    // Chapter 3, page 12 gives "cartoon:3,12".
    render = ZQRenderOperation::renderWithIdentifier(
        QString("cartoon:%1,%2").arg(info.outlineIndex).arg(info.pageIndex), decode);
    render->canBeCanceled = false;
    ZQRenderOperation::addRender(render);
}

void ZQCartoonPageView::stopRendering() {
    // The field is emptied before the cancel, so a result already waiting on the main queue no
    // longer matches and is dropped.
    if (const auto running = std::exchange(render, nullptr)) running->cancel();
}

void ZQCartoonPageView::setHasBookMark(bool has, bool animated) {
    // With a ribbon 40 high, y is 0 when marked and -40 when not.
    if (has == hasBookMark()) return;
    const auto move = [&] { ribbon->setY(has ? 0 : -ribbon->height()); };
    animated ? UIView::animate(0.2, 0, CurveLinear, move) : move();
}

void ZQCartoonPageView::prepareForReuse() {
    ZQGridViewCell::prepareForReuse();
    stopRendering();
    imageView->setImage(UIImage());
    setHasBookMark(false, false);
}

#include "moc_ZQCartoonPageView.cpp"
