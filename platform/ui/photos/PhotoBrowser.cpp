/*
 * Shows a row of pictures in a window of its own, with a copy of the current picture flying
 * between its place in the page below and its place in the browser. show() builds the window, the
 * pager and the taps; from then on scrolling drives the paging, since scrollViewDidScroll() sets
 * currentImageIndex and showPages() keeps pages for it and its neighbours. Other methods look up
 * the current page in that map, so index and pages must change together. dismiss() flies the copy
 * back and gives up the window.
 */
#include "platform/ui/photos/PhotoBrowser.h"

#include "platform/ui/Look.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/photos/ZoomingPhotoView.h"

#include <QKeyEvent>

namespace {
constexpr double photoGap = 20;
constexpr double flightDuration = 0.3;
}

PhotoBrowser::PhotoBrowser() = default;
PhotoBrowser::~PhotoBrowser() = default;

void PhotoBrowser::show() {
    if (screen || imageCount <= 0) return;
    firstIndex = currentImageIndex = std::clamp(currentImageIndex, 0, imageCount - 1);
    // Kept so that sourceRect() can tell whether the delegate has set another imageRect since.
    firstRect = imageRect;
    screen = make<UIWindow>();
    screen->setWindowLevel(windowLevelStatusBar + 1);
    setFrame(screen->bounds());
    setBackgroundColor(Qt::black);
    screen->addSubview(this);
    screen->setHidden(false);
    if (UIResponder* typing = firstResponder()) typing->resignFirstResponder();
    addPager();
    addTaps();

    const QRectF source = sourceRect();
    const Ref<UIView> flying = source.isEmpty() ? nullptr : addFlyingPicture(source);
    // The pager stays hidden during the flight, or the picture would be seen twice.
    pager->setHidden(bool(flying));
    setAlpha(0);
    const auto arrive = [&] {
        setAlpha(1);
        if (flying) flying->setFrame(pictureFrame());
    };
    UIView::animate(flightDuration, arrive, [flying, pager = pager](bool) {
        pager->setHidden(false);
        if (flying) flying->removeFromSuperview();
    });
}

void PhotoBrowser::addPager() {
    removeAllSubviews();
    pages.clear();
    // In a view 375 wide a page takes 395, so picture 2 starts at offset 790.
    pager = make<UIScrollView>(QRectF(0, 0, width() + photoGap, height()));
    pager->setPagingEnabled(true);
    pager->showsHorizontalScrollIndicator = false;
    pager->setContentSize({pager->width() * imageCount, height()});
    pager->setContentOffset({pager->width() * currentImageIndex, 0});
    pager->setDelegate(this);
    addSubview(pager);

    counter = make<UILabel>(QRectF(width() / 2 - 36, 24, 72, 28));
    counter->setFont(UIFont::systemFontOfSize(Look::bodySize));
    counter->setTextColor(Qt::white);
    counter->setTextAlignment(NSTextAlignment::Center);
    counter->setBackgroundColor(QColor(0, 0, 0, 110));
    counter->setCornerRadius(14);
    counter->setHidden(imageCount == 1);
    addSubview(counter);
    showPages();
}

void PhotoBrowser::addTaps() {
    const auto twice = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer& tap) {
        pages.at(currentImageIndex)->toggleZoom(tap.locationInView(nullptr));
    });
    twice->numberOfTapsRequired = 2;
    const auto once = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { dismiss(); });
    // Without this the first tap of a double tap would already dismiss the browser.
    once->requireGestureRecognizerToFail(twice.get());
    pager->addGestureRecognizer(twice);
    pager->addGestureRecognizer(once);
}

void PhotoBrowser::showPages() {
    counter->setText(QString("%1/%2").arg(currentImageIndex + 1).arg(imageCount));
    // Going from picture 4 to 5 drops page 3, keeps 4 and 5, and lets the loop below add 6.
    std::erase_if(pages, [this](const auto& page) {
        const bool isFar = std::abs(page.first - currentImageIndex) > 1;
        if (isFar) page.second->removeFromSuperview();
        return isFar;
    });
    for (const int index : {currentImageIndex, currentImageIndex + 1, currentImageIndex - 1}) {
        if (index < 0 || index >= imageCount || pages.contains(index)) continue;
        const auto page = make<ZoomingPhotoView>(bounds().translated(pager->width() * index, 0));
        pages[index] = page;
        pager->addSubview(page);
        if (!delegate) continue;
        page->load(delegate->photoBrowserHighQualityImageURL(this, index),
                   delegate->photoBrowserPlaceholderImage(this, index));
    }
}

void PhotoBrowser::scrollViewDidScroll(UIScrollView*) {
    // The index changes halfway between two pages: with pages 395 wide, offset 600 gives 1.52 and
    // so picture 2. The clamp covers pulling past either end.
    const int index = std::clamp(qRound(pager->contentOffset().x() / pager->width()), 0, imageCount - 1);
    if (index == currentImageIndex) return;
    pages.at(std::exchange(currentImageIndex, index))->setZoomScale(1, true);
    showPages();
}

bool PhotoBrowser::keyPressed(QKeyEvent& event) {
    if (event.key() == Qt::Key_Escape) dismiss();
    const int step = (event.key() == Qt::Key_Right) - (event.key() == Qt::Key_Left);
    const int index = std::clamp(currentImageIndex + step, 0, imageCount - 1);
    // Just scrolls; currentImageIndex follows through scrollViewDidScroll().
    if (step != 0) pager->setContentOffset({pager->width() * index, 0}, true);
    return true;
}

// A picture whose place is not known fades away.
void PhotoBrowser::dismiss() {
    if (!screen) return;
    // Comes before sourceRect(), which reads the imageRect that the delegate may set here.
    if (delegate) delegate->photoBrowserWillDismiss(this);
    const QRectF source = sourceRect();
    const Ref<UIView> flying = source.isEmpty() ? nullptr : addFlyingPicture(pictureFrame());
    pager->setHidden(bool(flying));
    const auto leave = [&] {
        setAlpha(0);
        if (flying) flying->setFrame(source);
    };
    // Emptying screen at once makes a second dismiss() return early, while the closure keeps the
    // window alive until the fade ends.
    UIView::animate(flightDuration, leave, [leaving = std::exchange(screen, nullptr)](bool) {
        leaving->setHidden(true);
        leaving->removeAllSubviews();
    });
}

UIView* PhotoBrowser::currentImageView() const {
    const auto page = pages.find(currentImageIndex);
    return page == pages.end() ? nullptr : page->second->imageView();
}

QRectF PhotoBrowser::pictureFrame() const {
    return currentImageView()->convertRectToView(currentImageView()->bounds(), nullptr);
}

QRectF PhotoBrowser::sourceRect() const {
    // Without a container, imageRect fits the picture first shown, or a later one if the delegate
    // has changed it. Opened at 2 and paged to 4 with the old rectangle, the result is empty and
    // nothing flies.
    if (!sourceImagesContainerView)
        return currentImageIndex == firstIndex || imageRect != firstRect ? imageRect : QRectF();
    const Ref<UIView> source = sourceImagesContainerView->subviews().value(currentImageIndex);
    return source && source->window() ? source->convertRectToView(source->bounds(), nullptr) : QRectF();
}

Ref<UIView> PhotoBrowser::addFlyingPicture(const QRectF& frame) {
    const auto picture = make<UIImageView>(pages.at(currentImageIndex)->imageView()->image());
    picture->setContentMode(ScaleAspectFill);
    picture->setClipsToBounds(true);
    picture->setFrame(frame);
    // Goes into the window rather than the browser, so the browser's fading alpha leaves it
    // opaque.
    screen->addSubview(picture);
    return picture;
}

#include "moc_PhotoBrowser.cpp"
