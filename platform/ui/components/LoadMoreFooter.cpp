#include "platform/ui/components/LoadMoreFooter.h"

#include "platform/ui/Look.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UITapGestureRecognizer.h"

#include <cmath>

LoadMoreFooter::LoadMoreFooter(const std::function<void()>& loadMore) : loadMore(loadMore) {
    label->setFont(UIFont::systemFontOfSize(Look::detailSize));
    label->setTextColor(Look::tertiary());
    addSubview(label);
    addSubview(wheel);
    addGestureRecognizer(
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { beginRefreshing(); }));
    showState();
}

LoadMoreFooter* LoadMoreFooter::of(const UIScrollView* view) {
    for (const Ref<UIView>& subview : view->subviews()) {
        if (auto* footer = qobject_cast<LoadMoreFooter*>(subview.get())) return footer;
    }
    return nullptr;
}

void LoadMoreFooter::makeRoom(double room) {
    scrollView->setContentInset(scrollView->contentInset() + makeInsets(0, 0, room, 0));
}

void LoadMoreFooter::willMoveToSuperview(UIView*) {
    if (!scrollView) return;
    scrollView->disconnect(this);
    makeRoom(-footerHeight);
    scrollView = nullptr;
}

void LoadMoreFooter::didMoveToSuperview() {
    scrollView = qobject_cast<UIScrollView*>(superview());
    if (!scrollView) return;
    makeRoom(footerHeight);
    setAutoresizingMask(FlexibleWidth);
    connect(scrollView, &UIScrollView::contentSizeChanged, this, &LoadMoreFooter::followContent);
    connect(scrollView, &UIScrollView::contentOffsetChanged, this, &LoadMoreFooter::followScrolling);
    connect(scrollView, &UIScrollView::draggingChanged, this, &LoadMoreFooter::beginSwipe);
    followContent();
}

void LoadMoreFooter::followContent() {
    const double end = scrollView->contentSize().height();
    setFrame({0, end, scrollView->width(), footerHeight});
    setHidden(end <= 0); // nothing has come yet
}

// Reached by a person, that is, not by a program or a change of the content. What fails at once would be
// asked for again at each step of the same swipe.
void LoadMoreFooter::followScrolling() {
    const double offset = scrollView->contentOffset().y(), before = std::exchange(lastOffset, offset);
    const bool isByHand = scrollView->isDragging() || scrollView->isDecelerating();
    const bool isReached = offset > before && offset + scrollView->height() > y() && !isHidden();
    if (isByHand && isReached && !failedInThisSwipe) beginRefreshing();
}

void LoadMoreFooter::beginSwipe() {
    if (scrollView->isDragging()) failedInThisSwipe = false;
}

void LoadMoreFooter::showState() {
    label->setText(refreshing ? "正在加载…" : failed ? "加载失败，点击重试" : "上拉加载更多");
    refreshing ? wheel->startAnimating() : wheel->stopAnimating();
    setNeedsLayout();
}

void LoadMoreFooter::beginRefreshing() {
    if (std::exchange(refreshing, true)) return;
    failed = false;
    showState();
    if (loadMore) loadMore();
}

void LoadMoreFooter::endRefreshing() {
    if (std::exchange(refreshing, false)) showState();
}

void LoadMoreFooter::setFailed(bool hasFailed) {
    failed = failedInThisSwipe = hasFailed;
    showState();
}

void LoadMoreFooter::layoutSubviews() {
    const QSizeF text = label->sizeThatFits({width(), height()});
    const double beside = refreshing ? wheel->width() + Look::gap : 0;
    const double left = std::round((width() - text.width() - beside) / 2);
    wheel->setCenter({left + wheel->width() / 2, height() / 2});
    label->setFrame({left + beside, std::round((height() - text.height()) / 2), text.width(), text.height()});
    UIView::layoutSubviews();
}

#include "moc_LoadMoreFooter.cpp"
