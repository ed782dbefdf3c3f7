#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UIScrollView.h"

// The pictures of the first start, over the whole screen and its bars. Behind the last one comes a blank
// page, through which the screen below shows: there the guide ends.
class AppGuideView : public UIView, public UIScrollViewDelegate {
    Q_OBJECT
public:
    static void showGuideView(); // unless it was shown before
    static bool hasShowAppGuide();

    explicit AppGuideView(const QStringList& images);

    void layoutSubviews() override;
    bool wheelTurned(const UIWheelEvent& event) override;
    bool keyPressed(QKeyEvent& event) override;
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override { endOnBlankPage(); }
    void scrollViewDidEndScrollingAnimation(UIScrollView*) override { endOnBlankPage(); }

private:
    void turn(int pages);
    void show(int page);
    void endOnBlankPage();

    const Ref<UIScrollView> scrollView = make<UIScrollView>();
    QList<Ref<UIImageView>> contentViews;
};
