/*
 * Joins three parts that report back in different ways: the pages through the delegate interfaces
 * implemented here, the bars and the table of contents through signals and button targets. Content
 * and bars exist from viewDidLoad on and may not be used earlier.
 */
#pragma once

#include "app/Reader/Content/ZQReaderContentViewDelegate.h"
#include "app/Reader/Pages/ZQPageGestureDelegate.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "platform/ui/UIAlertView.h"

class PDFBars;
class ZQPDFContentController;
class ZQPDFOutlinesViewController;

// The reading screen for PDF documents: it connects the pages, the bars over them and the table of contents.
class ZQPDFViewController : public ZQBaseReaderViewController,
                            public ZQReaderContentViewDelegate,
                            public ZQPageGestureDelegate {
    Q_OBJECT
public:
    ZQPDFViewController();
    // Defined in the source file, where the classes named above are complete; the Ref members need
    // that to release what they hold.
    ~ZQPDFViewController() override;

    Ref<ZQPDFContentController> contentController;
    Ref<PDFBars> bars;
    Ref<ZQPDFOutlinesViewController> outlineController; // null until it is first called

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    bool prefersStatusBarHidden() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::Default; }

private:
    void initContent();
    void initToolBars();
    void initGestures();
    void handleSingleTapGesture(const UIGestureRecognizer& tap);
    void handleDoubleTapGesture(const UIGestureRecognizer& tap);
    void showOutlines();
    void hideOutlines();
    void showMessage(const QString& message);

    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) override;
    bool ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    void didScrollToPageView(UIView*) override;
    void scrollViewWillBeginDragging() override;
    // Called by the content when a turn is asked for and there is no page further on that side.
    void hasReachedFirst() override { showMessage("当前是第一页"); }
    void hasReachedLast() override { showMessage("已到达最后一页"); }

    // Doesn't own the alert and becomes null when that is destroyed, which is how viewDidAppear
    // knows whether one is still open.
    QPointer<UIAlertView> refusal;
};
