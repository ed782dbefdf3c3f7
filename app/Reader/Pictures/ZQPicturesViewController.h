#pragma once

#include "app/Reader/Pictures/ZQPictureView.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

// Pictures on the whole screen. It lifts one of them out of the page that presents it, and puts it back at a
// tap.
class ZQPicturesViewController : public UIViewController, public UIScrollViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIScrollView>, scrollView)
    FIELD(Ref<UIView>, panel)
    FIELD(Ref<UITextView>, descriptionTextView)
    FIELD(Ref<UITapGestureRecognizer>, tapGesture)
public:
    // Null without pictures. The rectangle is the picture's place in the presenter's view.
    static Ref<ZQPicturesViewController> picturesViewWithImages(const QList<UIImage>& images,
                                                                const QStringList& imageTexts,
                                                                const QRectF& imageRect, int imageIndex);

    Ref<ZQEBook> readBook;
    bool needsPanel = false; // with the caption, and the buttons that save and share

    void showFromViewController(UIViewController* controller);
    Q_SIGNAL void didScrollToPage(int index);
    ZQPictureView& currentView() const { return *picViews[imageIndex]; }

    Q_SLOT void handleTapGesture();
    Q_SLOT void handleDownloadButton();
    Q_SLOT void handleShareButton();

    void viewDidLoad() override;
    void viewDidAppear(bool animated) override;
    void viewDidLayoutSubviews() override;
    bool prefersStatusBarHidden() override { return true; }
    bool shouldAutorotate() override { return hasOpened && !isAnimating && !isBeingDismissed(); }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;
    void didRotateFromInterfaceOrientation(UIInterfaceOrientation) override;

private:
    enum Transition { Opening, Closing };

    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;
    void updateLayoutsForCurrentOrientation();
    void resetScrollView();
    void doAnimation(Transition transition);
    void coverPlaceInPage();

    QList<UIImage> images;
    QStringList imageTexts;
    QRectF imageRect;
    int imageIndex = 0;

    QPointer<UIViewController> presenter;
    Ref<UIImageView> snapshotView; // of the presenter
    QList<Ref<ZQPictureView>> picViews;
    UIInterfaceOrientation startOrientation{};
    bool isAnimating = false;
    bool hasOpened = false;
};
