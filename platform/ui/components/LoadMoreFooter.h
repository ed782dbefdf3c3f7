#pragma once

#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UILabel.h"

class UIScrollView;

// Lies below a scroll view's content. Whoever scrolls down to it, or taps it, asks for more data, once until
// endRefreshing(). It is added as a subview, and removed as one.
class LoadMoreFooter : public UIView {
    Q_OBJECT
public:
    static constexpr double footerHeight = 44;

    explicit LoadMoreFooter(const std::function<void()>& loadMore);

    static LoadMoreFooter* of(const UIScrollView* view); // null without one

    void setFont(const UIFont& font) { label->setFont(font); }

    void beginRefreshing();
    void endRefreshing();
    bool isRefreshing() const { return refreshing; }
    void setFailed(bool hasFailed); // says so, until it asks again
    bool hasFailed() const { return failed; }

    void willMoveToSuperview(UIView* view) override;
    void didMoveToSuperview() override;
    void layoutSubviews() override;

private:
    void followContent();
    void followScrolling();
    void beginSwipe();
    void makeRoom(double room);
    void showState();

    std::function<void()> loadMore;
    UIScrollView* scrollView = nullptr;
    Ref<UIActivityIndicatorView> wheel = make<UIActivityIndicatorView>(UIActivityIndicatorView::Gray);
    Ref<UILabel> label = make<UILabel>();
    double lastOffset = 0;
    bool refreshing = false;
    bool failed = false, failedInThisSwipe = false;
};
