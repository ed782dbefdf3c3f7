#pragma once

#include "platform/ui/UIScrollView.h"

// Moves a header up by its top constraint as the list below it scrolls, until it is out of sight.
class CollapsingHeader : public Object {
    Q_OBJECT
public:
    explicit CollapsingHeader(const Ref<NSLayoutConstraint>& top) : top(top) {}

    void follow(UIScrollView& list); // in place of the one before; the header opens no further
    void collapse();

private:
    void offsetChanged();
    void makeRoomToScroll();

    const Ref<NSLayoutConstraint> top;
    QPointer<UIScrollView> scrollView;
    double lastOffset = 0;
};
