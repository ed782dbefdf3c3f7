/*
 * Opens the kernel of a book, changes its style and colours, and has the shown pages follow.
 * Changes of layout cancel the running renders, hand the kernel a changed copy of its style, go
 * back to the kept place and count the pages again; changes of colour only redraw. Nearly every
 * step first asks engineKernel(), which answers null once the reader has closed, so late calls do
 * nothing.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"

#include "app/Reader/Media/ZQMediaPlayer.h"
#include "app/Reader/Notifications.h"
#include "app/Services/OpenBooks/Kernel/ImageScaling.h"
#include "platform/core/NotificationCenter.h"

namespace {

// So that a change of style doesn't flash an empty page.
void showUntilDrawn(ZQPageView& view, const ZQPageView& former) {
    // Without a former image the new view keeps its waiting view.
    if (!former.contentImageView->image()) return;
    view.hideWaitingView();
    view.contentImageView->setImage(former.contentImageView->image());
    view.chapterNameLabel->setText(former.chapterNameLabel->text());
    view.chapterNameLabel->setHidden(former.chapterNameLabel->isHidden());
    view.batteryView->setHidden(former.batteryView->isHidden());
    view.timeLabel->setHidden(former.timeLabel->isHidden());
}

}

ZQEpubContentViewController::ZQEpubContentViewController() {
    renderer.didRender = [this](ZQPageView* view) { didFinishedLoadPageView(view); };
}

// From a destructor this reaches the version of this class, not that of a subclass.
ZQEpubContentViewController::~ZQEpubContentViewController() { stopUsingKernel(); }

void ZQEpubContentViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    contentView_ = make<ZQContentScrollView>(view()->bounds());
    contentView_->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    contentView_->delegate = this;
    contentView_->dataSource = this;
    view()->addSubview(contentView_);
    selection.install();
    taps.install();
    NotificationCenter::shared().addObserver(
        this, NOTIFICATION_JUMP_WITH_BOOKMARK, [this](const Notification& notification) {
            // Must come before the jump, while the place to come back to is still the current one.
            keepWayBack();
            gotoPageWithBookmark(notification.userInfo.value("jumpto").value<Ref<ZQBookMark>>());
        });
    loadKernel();
}

void ZQEpubContentViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    // Holds only while the pages are in sight; viewWillDisappear takes it back, so that each
    // appearance adds one observer and not a further one.
    NotificationCenter::shared().addObserver(this, ZQNotificationClearSelection,
                                             [this](const Notification&) { selection.dismissAll(); });
}

void ZQEpubContentViewController::viewDidAppear(bool animated) {
    UIViewController::viewDidAppear(animated);
    training.didAppear();
}

void ZQEpubContentViewController::viewDidDisappear(bool animated) {
    UIViewController::viewDidDisappear(animated);
    training.didDisappear();
}

void ZQEpubContentViewController::viewWillDisappear(bool animated) {
    UIViewController::viewWillDisappear(animated);
    NotificationCenter::shared().removeObserver(this, ZQNotificationClearSelection);
    selection.dismissAll();
    stopPlayAudio();
}

UIInterfaceOrientationMask ZQEpubContentViewController::supportedInterfaceOrientations() {
    return isLandscapeOnly ? MaskLandscapeRight : MaskPortrait;
}

ZQReaderContentViewDelegate& ZQEpubContentViewController::delegate() const {
    static ZQReaderContentViewDelegate nobody;
    return contentDelegate ? *contentDelegate.get() : nobody;
}

void ZQEpubContentViewController::loadKernel() {
    if (isClosed) return;
    // A kernel that was opened beforehand is taken over, and the book's own reference is cleared.
    // The path is loaded only if that gave no kernel for reflowing text, and a second call keeps
    // the kernel it has.
    if (!engineKernel()) kernel_ = std::exchange(readBook->openedKernel, nullptr);
    if (!engineKernel()) kernel_ = ZQKernel::kernelByLoadingDocumentPath(readBook->filePath);
    ZQEpubKernel* epub = epubKernel();
    if (epub) epub->isTrial = readBook->isTrial();
    isLandscapeOnly = epub && epub->onlySupportLandscape();
    // Only an EPUB can rule out speech or Big5; plain text allows both.
    allowsSpeech = !epub || epub->isTTSSupported();
    allowsBig5 = !epub || epub->isBig5Supported();
    if (engineKernel()) kernel_->resetBackgroundColor();
    if (epub) readBook->modVersion = epub->bookModVersion();
}

ZQEngineKernel* ZQEpubContentViewController::engineKernel() const {
    // Null as well when the kernel is of a kind that doesn't lay out text anew.
    return isClosed ? nullptr : qobject_cast<ZQEngineKernel*>(kernel());
}

void ZQEpubContentViewController::stopUsingKernel() {
    if (!engineKernel()) return;
    // Set before the cancels, so that nothing they set off can start new work. From here
    // engineKernel() is null, which is why the kernel is then used directly, and why a second call
    // returns at once.
    isClosed = true;
    cancelAllRenderOperations();
    kernel_->cancel();
}

bool ZQEpubContentViewController::isPlaying() const {
    // Speech that is paused doesn't count as playing.
    return (speech.isOn() && !speech.isPaused()) ||
           ZQMediaPlayer::sharedMediaPlayer().status() == ZQMediaPlayer::Playing;
}

void ZQEpubContentViewController::setPageStyle(const Ref<ZQPageStyle>& style) {
    if (!engineKernel()) return;
    // The order matters: renders of the old layout are cancelled first, then the kernel gets the
    // style and passes it on, and only then are pages asked for and counted.
    cancelAllRenderOperations();
    kernel_->setPageStyle(style);
    kernel_->syncPageStyleSettingToKernel();
    reloadPageViews();
    calculeTotalPage();
}

// On a copy: other threads and other books may read the style that the kernel has.
void ZQEpubContentViewController::restyle(const std::function<void(ZQPageStyle&)>& change) {
    if (engineKernel()) setPageStyle(kernel_->pageStyle()->changedCopy(change));
}

void ZQEpubContentViewController::setPerLineWordCount(int count, int defaultCount) {
    restyle([&](ZQPageStyle& style) {
        // Both counts go into one copy, so the book is laid out once and not twice.
        style.numberOfCharsOneLine = count;
        style.defaultNumberOfCharsOneLine = defaultCount;
    });
}

void ZQEpubContentViewController::setFont(const QString& fontFilePath) {
    restyle([&](ZQPageStyle& style) { style.fontFilePath = fontFilePath; });
}

void ZQEpubContentViewController::setLinespacingStyle(float factor) {
    restyle([&](ZQPageStyle& style) { style.verticalSpaceFactor = factor; });
}

void ZQEpubContentViewController::reloadPageViews() {
    selection.dismissAll();
    if (!engineKernel()) return;
    cancelAllRenderOperations();
    // The ending page stays, and the page before it is made anew.
    if (isCurrentEndingPageView())
        return contentView_->setCurContentPageView(contentView_->curContentPageView());

    // Holds on to the old view, whose image is still needed after the jump has replaced it.
    const Ref<ZQPageView> former = currentPageView();
    const bool isLimited = contentView_->isCalcTrainingLimited();
    contentView_->setCalcTrainingLimited(false); // a training refuses nobody the place where they are
    if (position.place)
        gotoPlace(*position.place);
    else if (former) // before it is known where the book opens, nothing is shown
        gotoPageNumber(0);
    // Put back as it was, so the limit holds again for the next turn of a page.
    contentView_->setCalcTrainingLimited(isLimited);
    // The new page may still wait for its drawing; until then it borrows the image and labels of
    // the old one.
    if (former && currentPageView()) showUntilDrawn(*currentPageView(), *former);
}

void ZQEpubContentViewController::setBackgroundColor(const QColor& background, const QColor& foreground) {
    // Applies even without an open book; the rest needs the kernel.
    view()->setBackgroundColor(background);
    if (!engineKernel()) return;
    cancelAllRenderOperations();
    // Unlike setPageStyle, this doesn't lay out or count again, because colours move no text.
    kernel_->setPageStyle(kernel_->pageStyle()->changedCopy([&](ZQPageStyle& style) {
        style.backgroundColor = background;
        style.foregroundColor = foreground;
    }));
    kernel_->resetBackgroundColor();

    const Ref<UIView> current = contentView_->curContentPageView();
    if (!current) return;
    current->setBackgroundColor(background);
    // The view in sight may be the ending page, so it is asked for the protocol and not for being
    // a ZQPageView.
    if (auto* page = dynamic_cast<ZQPageViewProtocol*>(current.get())) page->setIsNightMode(isNightMode);
    // A negative number means that the page has no place yet, and there is nothing to draw.
    if (ZQPageView* view = currentPageView(); view && view->page()->pageNumber >= 0) {
        // Set before the render, so that the neighbours wait until this page is drawn.
        jumpTarget = view;
        renderer.render(view);
    }
    // Handing in the same view again has the pages beside it made anew, in the new colours.
    contentView_->setCurContentPageView(current);
}

void ZQEpubContentViewController::setPageBackgroundImage(const UIImage& image) {
    const bool hasTexture = image && engineKernel();
    // Scaled once here and not for each page. The size comes from the kernel's page style, so
    // without an open kernel the texture is cleared, even if an image was given.
    renderer.texture = hasTexture ? scaleToSize(image.pixels(), kernel_->pageStyle()->screenSize) : QImage();
}

UIImage ZQEpubContentViewController::pageBackgroundImage() const {
    // Gives back the scaled texture, not the image that was set.
    return renderer.texture.isNull() ? UIImage() : UIImage(renderer.texture);
}

#include "moc_ZQEpubContentViewController.cpp"
