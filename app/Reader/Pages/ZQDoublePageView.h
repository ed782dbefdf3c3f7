#pragma once

#include "platform/ui/UIImageView.h"

// Two pages side by side, with one header and one footer across them and one ribbon. Either may be a
// ZQPageView, or any other view that stands for a page.
class ZQDoublePageView : public UIView {
    Q_OBJECT
public:
    explicit ZQDoublePageView(const QRectF& frame, const Ref<UIView>& leftPageView = nullptr,
                              const Ref<UIView>& rightPageView = nullptr);

    const Ref<UIView> seperatorLine = make<UIView>();

    UIView* leftPageView() const { return leftPage.get(); }
    UIView* rightPageView() const { return rightPage.get(); }
    void setRightPageView(const Ref<UIView>& page);
    UIView* touchedViewAtPoint(const QPointF& point) const; // null beside both

    bool isNightMode() const;
    void setIsNightMode(bool isNightMode);
    void setBackgroundColor(const QColor& color) override;

    UIImageView* bookMarkIconView();
    void setBookmarkIconViewHidden(bool hidden, bool animated);
    void refreshSearchResultShowing();
    void clearSearchResultShowing();

private:
    void addPage(const Ref<UIView>& page, double left, Autoresizing margin);

    Ref<UIView> leftPage, rightPage;
    Ref<UIImageView> ownRibbon; // when the right page has none
};
