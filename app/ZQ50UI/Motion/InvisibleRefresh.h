#pragma once

#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIScrollView.h"

// Pull to refresh without a header: at most an indicator, which the screen places, turns with the pull and
// spins until the screen calls endRefreshing().
class InvisibleRefreshComponent : public Actor {
    Q_OBJECT
public:
    enum State { Idle, Pulling, Refreshing };

    void setScrollView(UIScrollView* view); // null: watches none
    QPointer<UIActivityIndicatorView> loadingIndicator;

    // Both hear that a refresh begins, the block first.
    std::function<void()> refreshingBlock;
    Q_SIGNAL void refreshing(InvisibleRefreshComponent* sender);

    State state() const { return state_; }
    bool isRefreshing() const { return state_ == Refreshing; }
    void beginRefreshing() { setState(Refreshing); }
    void endRefreshing();

private:
    void adjustStateWithContentOffset();
    void setState(State state);

    QPointer<UIScrollView> scrollView;
    State state_ = Idle;
};

// A scroll view keeps one component; a new one takes the place of the one before.
InvisibleRefreshComponent* addInvisibleRefreshWithCallback(UIScrollView* view,
                                                           std::function<void()> callback);
template <typename Target, typename Action>
void addInvisibleRefreshWithTarget(UIScrollView* view, Target* target, Action action) {
    QObject::connect(addInvisibleRefreshWithCallback(view, {}), &InvisibleRefreshComponent::refreshing,
                     target, action);
}
void removeInvisibleRefresh(UIScrollView* view);
InvisibleRefreshComponent* invisibleRefreshComponent(const UIScrollView* view); // null without one
bool isInvisibleRefreshing(const UIScrollView* view);

void setLoadingIndicator(UIScrollView* view,
                         UIActivityIndicatorView* indicator); // also for a later component
UIActivityIndicatorView* loadingIndicator(const UIScrollView* view);
