/*
 * Shows pictures side by side in a paging scroll view, over a snapshot of the page they came from.
 * showFromViewController takes the snapshot and presents; viewDidLoad builds the views, and the
 * first viewDidAppear lets the chosen picture fly out of its place in the page. A tap reverses the
 * flight and then dismisses. imageIndex ties the parts together: paging updates it, while layout,
 * flight, saving and sharing read it. isAnimating keeps layout and taps out during a flight.
 */
#include "app/Reader/Pictures/ZQPicturesViewController.h"

#include "app/Reader/Actions/BookShare.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIView/CaptureImage.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/photos/PhotoAlbum.h"

REGISTER_CLASS(ZQPicturesViewController)

namespace {
UIInterfaceOrientation screenOrientation() {
    return UIApplication::sharedApplication().statusBarOrientation();
}

double degreesOf(UIInterfaceOrientation orientation) {
    switch (orientation) {
    case UIInterfaceOrientation::PortraitUpsideDown:
        return 180;
    case UIInterfaceOrientation::LandscapeRight:
        return -90;
    case UIInterfaceOrientation::LandscapeLeft:
        return 90;
    default:
        return 0;
    }
}

QString outcomeOfSaving(const Error& error) {
    constexpr int noSpace = -3305, accessRefused = -3311;
    if (!error) return "已保存到系统相册";
    if (error.code == noSpace) return "设备存储空间不足，请您为新图片预留一些地方。";
    if (error.code == accessRefused) return "请您授权小墨团访问您的相册，请开启授权路径[设置-隐私-照片]。";
    return "图片保存过程中被风刮走了，暂时无法保存。";
}
}

Ref<ZQPicturesViewController> ZQPicturesViewController::picturesViewWithImages(const QList<UIImage>& images,
                                                                               const QStringList& imageTexts,
                                                                               const QRectF& imageRect,
                                                                               int imageIndex) {
    // The caller has to expect null. The test also protects the clamp below, which needs an upper
    // bound of at least 0; with 4 pictures, index 9 becomes 3.
    if (images.isEmpty()) return nullptr;
    const auto viewer = make<ZQPicturesViewController>();
    viewer->images = images;
    viewer->imageTexts = imageTexts;
    viewer->imageRect = imageRect;
    viewer->imageIndex = std::clamp(imageIndex, 0, int(images.size()) - 1);
    return viewer;
}

void ZQPicturesViewController::showFromViewController(UIViewController* controller) {
    presenter = controller;
    // Orientation and snapshot are taken before presenting, because viewDidLoad adds the snapshot
    // and later rotations are measured from this orientation.
    startOrientation = screenOrientation();
    snapshotView = make<UIImageView>(captureImage(controller->view()));
    snapshotView->setBackgroundColor(controller->view()->backgroundColor());
    controller->presentViewController(this, false);
}

void ZQPicturesViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    scrollView->setDelegate(this);
    // There may be fewer texts than pictures; value() then gives an empty string instead of
    // reading past the end.
    descriptionTextView->setText(imageTexts.value(imageIndex));
    for (const UIImage& image : images) {
        picViews << make<ZQPictureView>(image);
        scrollView->addSubview(picViews.last());
        // Otherwise the first tap of a double tap would close the viewer before the picture could
        // zoom.
        tapGesture->requireGestureRecognizerToFail(picViews.last()->doubleTap.get());
    }
    if (snapshotView) view()->addSubview(snapshotView);
}

void ZQPicturesViewController::viewDidAppear(bool animated) {
    UIViewController::viewDidAppear(animated);
    // The view can appear again after another controller has covered it, and the opening must not
    // run twice. Layout comes first, since the flight measures where the picture lies.
    if (std::exchange(hasOpened, true)) return;
    view()->layoutIfNeeded();
    coverPlaceInPage();
    doAnimation(Opening);
}

void ZQPicturesViewController::viewDidLayoutSubviews() {
    UIViewController::viewDidLayoutSubviews();
    if (isAnimating || isBeingDismissed() || picViews.isEmpty()) return;
    updateLayoutsForCurrentOrientation();
    // Resetting on every pass would throw away the reader's zoom and scroll position, so it
    // happens only when the size has changed.
    if (currentView().size() != view()->size()) resetScrollView();
}

UIInterfaceOrientationMask ZQPicturesViewController::supportedInterfaceOrientations() {
    return shouldAutorotate() ? MaskAll : maskOf(screenOrientation());
}

// Half a turn leaves the size as it is, and brings no layout.
void ZQPicturesViewController::didRotateFromInterfaceOrientation(UIInterfaceOrientation) {
    updateLayoutsForCurrentOrientation();
    resetScrollView();
}

// The page behind doesn't turn with the screen.
void ZQPicturesViewController::updateLayoutsForCurrentOrientation() {
    snapshotView->setCenter(view()->bounds().center());
    // Opened in portrait and now LandscapeLeft, the snapshot turns by 90 - 0 = 90 degrees; opened
    // in LandscapeLeft and now LandscapeRight, by -90 - 90 = -180.
    snapshotView->setTransform(
        QTransform().rotate(degreesOf(screenOrientation()) - degreesOf(startOrientation)));
}

void ZQPicturesViewController::resetScrollView() {
    const QSizeF size = view()->size();
    scrollView->setFrame(view()->bounds());
    for (int i = 0; i < picViews.size(); ++i)
        picViews[i]->fitIntoFrame({QPointF(i * size.width(), 0), size});
    scrollView->setContentSize({picViews.size() * size.width(), size.height()});
    // The index outlives the change of size: picture 2 lies at x 800 when pages are 400 wide, and
    // at 1600 when they are 800.
    scrollView->setContentOffset({imageIndex * size.width(), 0});
}

// So that the picture seems to leave it.
void ZQPicturesViewController::coverPlaceInPage() {
    // Two points wider on each side, so a place of 100 by 50 gets a cover of 104 by 54. As a child
    // of the snapshot it turns and fades with it.
    const auto cover = make<UIView>(imageRect.adjusted(-2, -2, 2, 2));
    cover->setBackgroundColor(snapshotView->backgroundColor());
    snapshotView->addSubview(cover);
}

void ZQPicturesViewController::doAnimation(Transition transition) {
    constexpr double duration = 0.3;
    const bool opens = transition == Opening;
    const UIImageView& picture = *currentView().imageView;
    // Converted through the scroll view, this takes in zoom and scroll, so the closing flight
    // starts where the picture is seen now.
    const QRectF inViewer = picture.convertRectToView(picture.bounds(), view());
    const auto flying =
        make<UIImageView>(opens ? snapshotView->convertRectToView(imageRect, view()) : inViewer);
    flying->setImage(images[imageIndex]);
    flying->setContentMode(UIView::ScaleAspectFit);
    view()->addSubview(flying);

    isAnimating = true;
    scrollView->setHidden(true);
    panel->setHidden(true);
    const auto fly = [&] {
        snapshotView->setAlpha(opens ? 0 : 1);
        if (opens) return flying->setFrame(inViewer);
        // Bounds and centre are set instead of the frame, because a frame doesn't describe a view
        // that is turned by a transform.
        flying->setBounds({QPointF(), imageRect.size()});
        flying->setCenter(snapshotView->convertPointToView(imageRect.center(), view()));
        flying->setTransform(snapshotView->transform());
    };
    // The captured Ref keeps the controller alive until the flight has ended. Dismissal comes only
    // then and without animation, as the flight has already brought the picture back.
    UIView::animate(duration, 0, UIView::CurveLinear, fly, [=, this, self = Ref<Object>(this)](bool) {
        flying->removeFromSuperview();
        isAnimating = false;
        if (!opens) return dismissViewController(false);
        scrollView->setHidden(false);
        panel->setHidden(!needsPanel);
    });
}

void ZQPicturesViewController::handleTapGesture() {
    if (isAnimating) return;
    // The cover belongs to the picture shown at opening, so it goes. The page is captured afresh
    // if the presenter is still there; otherwise the old snapshot serves.
    snapshotView->removeAllSubviews();
    if (presenter) snapshotView->setImage(captureImage(presenter->view()));
    doAnimation(Closing);
}

void ZQPicturesViewController::scrollViewDidEndDragging(UIScrollView* pager, bool willDecelerate) {
    // A drag that stops dead brings no deceleration, so the page is settled here.
    if (!willDecelerate) scrollViewDidEndDecelerating(pager);
}

void ZQPicturesViewController::scrollViewDidEndDecelerating(UIScrollView* pager) {
    // At offset 610 and width 400, 1.525 rounds to picture 2. The clamp covers a pull beyond the
    // first or last picture.
    const int index =
        std::clamp(qRound(pager->contentOffset().x() / pager->width()), 0, int(images.size()) - 1);
    // Falling back to the same picture changes no text and emits no signal.
    if (std::exchange(imageIndex, index) == index) return;
    descriptionTextView->setText(imageTexts.value(index));
    emit didScrollToPage(index);
}

void ZQPicturesViewController::handleDownloadButton() {
    PhotoAlbum::save(images[imageIndex]).continueWith(this, [this](const AsyncTask<>& saving) {
        ZQHUD::alertWithMessage(outcomeOfSaving(saving.takeError()), view());
    });
}

void ZQPicturesViewController::handleShareButton() {
    // Without a book there is nothing to share from, and the button does nothing.
    if (readBook) BookShare::sharePicture(*readBook, images[imageIndex], *this);
}

#include "moc_ZQPicturesViewController.cpp"
