#pragma once

#include "app/Reader/Pages/PageSide.h"
#include "platform/ui/UIScrollView.h"

// Where the page views lie in their scroll view: in a row, the current one in the middle of a long strip.
// During a slide or a fade they lie on one another.
class PageStrip {
public:
    explicit PageStrip(UIScrollView& scrollView) : scrollView(scrollView) {}

    double gap = 0;

    double step() const { return scrollView.width(); } // from one page to the next
    double offset() const { return scrollView.contentOffset().x(); }
    double centerOffset() const;

    // The one that is most in sight; during a slide the one from which it began.
    UIView* current() const;
    UIView* neighbour(PageSide side) const;
    double currentOffset() const; // at which the current one is all in sight

    void showOnly(const Ref<UIView>& view);
    void addNeighbour(const Ref<UIView>& view, PageSide side);
    void removeUnnecessaryPages();
    // Puts the current page and its neighbours into the middle, at the scroll view's size.
    void recenter();

    bool isSliding() const { return bool(slide.current); }
    void beginSlide();
    void followSlide(); // after the offset has changed
    bool isFading() const { return bool(fade.to); }
    void fadeTo(PageSide side, double duration, const UIView::Completion& completion);
    void lineUp(); // ends both

private:
    QRectF frameAt(double x) const { return {x, 0, step() - gap, scrollView.height()}; }
    void endSlide();
    void endFade();

    struct Slide {
        Ref<UIView> prev, current, next;
        double home = 0;
    };
    struct Fade {
        Ref<UIView> from, to;
        PageSide side = NextSide;
    };

    UIScrollView& scrollView;
    Slide slide;
    Fade fade;
};
