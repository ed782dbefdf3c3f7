#include "app/ZQ50UI/Motion/InvisibleRefresh.h"

#include "platform/core/Properties.h"

namespace {
constexpr double refreshingPull = 50;
constexpr double pullForOneRadian = 10;
}

void InvisibleRefreshComponent::setScrollView(UIScrollView* view) {
    if (scrollView) scrollView->disconnect(this);
    scrollView = view;
    if (!view) return;
    // The pull is judged as the finger lifts: with the next offset the content has begun to spring back.
    for (auto changed : {&UIScrollView::contentOffsetChanged, &UIScrollView::draggingChanged})
        connect(view, changed, this, &InvisibleRefreshComponent::adjustStateWithContentOffset);
}

void InvisibleRefreshComponent::endRefreshing() {
    if (isRefreshing()) setState(Idle);
}

void InvisibleRefreshComponent::adjustStateWithContentOffset() {
    if (isRefreshing()) return;
    const double pull = -(scrollView->contentOffset().y() + scrollView->contentInset().top());
    if (scrollView->isDragging())
        setState(pull > 0 ? Pulling : Idle);
    else
        setState(state_ == Pulling && pull >= refreshingPull ? Refreshing : Idle);

    if (!loadingIndicator || loadingIndicator->isAnimating()) return;
    loadingIndicator->setHidden(state_ == Idle);
    loadingIndicator->setTransform(QTransform().rotateRadians(-pull / pullForOneRadian));
}

void InvisibleRefreshComponent::setState(State state) {
    if (std::exchange(state_, state) == state) return;
    if (loadingIndicator) loadingIndicator->setAnimating(isRefreshing());
    if (!isRefreshing()) return;
    if (refreshingBlock) refreshingBlock();
    emit refreshing(this);
}

InvisibleRefreshComponent* addInvisibleRefreshWithCallback(UIScrollView* view,
                                                           std::function<void()> callback) {
    removeInvisibleRefresh(view);
    const auto component = make<InvisibleRefreshComponent>();
    component->refreshingBlock = std::move(callback);
    component->loadingIndicator = loadingIndicator(view);
    component->setScrollView(view);
    view->attach("invisibleRefreshComponent", QVariant::fromValue(component));
    return component.get();
}

void removeInvisibleRefresh(UIScrollView* view) {
    if (auto* component = invisibleRefreshComponent(view)) component->setScrollView(nullptr);
    view->attach("invisibleRefreshComponent", {});
}

InvisibleRefreshComponent* invisibleRefreshComponent(const UIScrollView* view) {
    return qobject_cast<InvisibleRefreshComponent*>(objectIn(view->attached("invisibleRefreshComponent")));
}

bool isInvisibleRefreshing(const UIScrollView* view) {
    const auto* component = invisibleRefreshComponent(view);
    return component && component->isRefreshing();
}

void setLoadingIndicator(UIScrollView* view, UIActivityIndicatorView* indicator) {
    view->attach("loadingIndicator", QVariant::fromValue(QPointer(indicator)));
    if (auto* component = invisibleRefreshComponent(view)) component->loadingIndicator = indicator;
}

UIActivityIndicatorView* loadingIndicator(const UIScrollView* view) {
    return view->attached("loadingIndicator").value<QPointer<UIActivityIndicatorView>>();
}

#include "moc_InvisibleRefresh.cpp"
