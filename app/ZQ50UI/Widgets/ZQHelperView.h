#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIImageView.h"

// Hints that lie over a screen until it is tapped, or for a while.
class ZQHelperView : public UIView, public UIGestureRecognizerDelegate {
    Q_OBJECT
public:
    ZQHelperView() : ZQHelperView(QRectF()) {}
    explicit ZQHelperView(const QRectF& frame);
    // Each image in the middle of the rectangle at the same position.
    ZQHelperView(const QList<UIImage>& images, const QList<QRectF>& frames,
                 const QColor& backgroundColor = {});

    const QList<UIImage>& images() const { return images_; }
    const QList<QRectF>& frames() const { return frames_; }
    void setAutoresizingMaskForImageView(Autoresizing mask, int index);

    std::function<void()> dismissBlock; // once it has gone
    bool dismissWhenTouchesEnded = true;
    bool dismissAnimated = true;
    QRectF dismissRect; // unless empty, only a tap in here dismisses
    bool autoDismiss = true;
    double autoDismissDelay = 5;

    void showInView(UIView* view) { showInView(view, {}); }
    void showInView(UIView* view, std::function<void()> dismissBlock);
    void dismiss() { dismiss(dismissAnimated); }
    void dismiss(bool animated);

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    // Return has read it, and so has Tab unless it leaves by itself; that one gives way to the keys that
    // scroll, or turn pages.
    bool keyPressed(QKeyEvent& event) override;

private:
    void leaveWithPage();
    void dismissLater();
    void waitUntilSeen(); // by whoever is still busy with the welcome, or with a question
    bool isCovered() const;
    bool pressBelow(QKeyEvent& event);

    QList<UIImage> images_;
    QList<QRectF> frames_;
    Subscription leaving, opening;
};
