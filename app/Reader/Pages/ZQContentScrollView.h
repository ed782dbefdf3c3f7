#pragma once

#include "app/Reader/Pages/PageStrip.h"
#include "app/Reader/Pages/PageTurnInput.h"
#include "app/Reader/Pages/TrainingLimit.h"
#include "app/Reader/Pages/ZQContentScrollViewDelegate.h"
#include "app/Reader/Pages/ZQScrollView.h"

// Turns the pages of a book: by finger, wheel and keys, and on request. It shows one page view, and has at
// most one more on each side.
class ZQContentScrollView : public UIView, public ZQScrollViewDelegate {
    Q_OBJECT
public:
    // The numbers are those of the reader's settings.
    enum AnimationType {
        Continuous = 0, // the pages lie side by side
        Slide = 1,      // the earlier page slides over the later one
        NoEffect = 2
    };

    explicit ZQContentScrollView(const QRectF& frame = {});
    ~ZQContentScrollView() override;

    Weak<ZQContentScrollViewDelegate> delegate;
    Weak<ZQContentScrollViewDatasource> dataSource;

    ZQScrollView* scrollView() const { return scrollView_.get(); }
    AnimationType animationType() const { return type; }
    void setAnimationType(int type); // an unknown number is Continuous
    double pageGap() const { return strip.gap; }
    void setPageGap(double gap);

    // Null where there is none.
    UIView* curContentPageView() const { return strip.current(); }
    UIView* prevContentPageView() const { return strip.neighbour(PrevSide); }
    UIView* nextContentPageView() const { return strip.neighbour(NextSide); }
    QList<Ref<UIView>> allContentPageViews() const { return scrollView_->subviews(); }
    // In place of all others; a turn under way is given up.
    void setCurContentPageView(const Ref<UIView>& view);

    // Whether the neighbour is there now. Limited: and a training's plan allows to read it.
    bool loadPrevContentPageView(bool limited = true) { return loadPage(PrevSide, limited); }
    bool loadNextContentPageView(bool limited = true) { return loadPage(NextSide, limited); }

    // With a fade, or by moving the pages; without animation the turn is complete when the call returns.
    // Ignored while another turn is under way.
    void scrollToPrevPage(bool animated, bool useScrollAnimation = false);
    void scrollToNextPage(bool animated, bool useScrollAnimation = false);

    bool isDragging() const { return dragging; }
    bool isAnimating() const { return animating; }
    bool isScrolling() const;

    // A reading plan's training limits what may be read today.
    void setTrainingInfo(ZQTrainingInfo* info) { limit.trainingInfo = info; }
    bool isCalcTrainingLimited() const { return limit.isOn; }
    void setCalcTrainingLimited(bool isOn) { limit.isOn = isOn; }
    // Whether the place may be read. If not, the reader is told, or a new day begins and then tries again.
    bool readLimited(int chapterIndex, int pageIndex, int elementIndex, const Block& tryAgain);
    bool readLimitedAndCalcPageIndex(const UIView* pageView, const Block& tryAgain);
    void withdrawQuestion() { limit.withdrawQuestion(); } // of whoever was told

    void layoutSubviews() override;
    bool wheelTurned(const UIWheelEvent& event) override;
    bool keyPressed(QKeyEvent& event) override;
    std::function<bool(const QKeyEvent&)> selectByKey; // asked first

private:
    bool hasPage(PageSide side, bool limited);
    bool mayTurn(PageSide side);
    bool loadPage(PageSide side, bool limited);
    bool admitsTurn(PageSide side);
    void resetContentPageView();
    QRectF frameOfStrip() const;

    void turn(PageSide side, bool animated, bool useScrollAnimation);
    void turnFromDesk(PageSide side);
    void completeTurn(double offset, bool animated);
    void hurryTurn();
    void giveUpTurn();
    void notifyDelegatePageChanged(bool animated);

    // The finger; in ContentDragging.cpp.
    bool scrollViewShouldBeginGestureRecognizer(ZQScrollView*, UIGestureRecognizer* recognizer) override;
    void scrollViewWillBeginDragging(UIScrollView*) override;
    void scrollViewDidScroll(UIScrollView*) override;
    void scrollViewWillEndDragging(UIScrollView*, const QPointF& velocity, QPointF& target) override;
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;
    void scrollViewDidEndScrollingAnimation(UIScrollView* view) override {
        scrollViewDidEndDecelerating(view);
    }
    void scrollViewPanGestureEnd(ZQScrollView*, const QPointF& velocity, const QPointF& translation) override;
    void followSlide();
    void followRow();
    void holdAt(double offset);
    std::optional<PageSide> sideOfSlowRelease(double velocity) const;

    Ref<ZQScrollView> scrollView_;
    PageStrip strip;
    TrainingLimit limit;
    PageTurnInput input;
    AnimationType type = Continuous;
    bool dragging = false;
    bool animating = false;
    double startDragOffset = 0;
    std::optional<double> turnGoal; // the offset at which the turn under way ends
};
