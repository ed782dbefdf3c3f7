#pragma once

#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIImageView.h"

class UIScrollView;

// Lies above a scroll view's content. Pulled all into sight and let go, it asks for new data and stays until
// endRefreshing(). It is added as a subview, and removed as one.
class RefreshHeader : public UIView {
    Q_OBJECT
public:
    static constexpr double headerHeight = 54;

    explicit RefreshHeader(const std::function<void()>& refresh);

    static RefreshHeader* of(const UIScrollView* view); // null without one

    // In place of the turning wheel: one of the first by how far it is pulled, then the others in turn.
    void setImages(const QList<UIImage>& pulling, const QList<UIImage>& refreshing);

    // A wheel can't pull. Three notches upwards refresh, if they begin when the view rests at its top.
    void pullByNotch(double time);

    void beginRefreshing();
    void endRefreshing();
    bool isRefreshing() const { return refreshing; }

    void willMoveToSuperview(UIView* view) override;
    void didMoveToSuperview() override;
    void layoutSubviews() override;

private:
    void followPull();
    void letGo();
    double pulled() const;
    void makeRoom(double room);

    std::function<void()> refresh;
    UIScrollView* scrollView = nullptr;
    Ref<UIActivityIndicatorView> wheel = make<UIActivityIndicatorView>(UIActivityIndicatorView::Gray);
    Ref<UIImageView> picture = make<UIImageView>();
    QList<UIImage> pullingImages;
    bool refreshing = false;
    int notches = 0;
    double lastNotch = 0; // or the last movement
};
