#pragma once

#include "platform/ui/UILabel.h"
#include "platform/ui/UIScrollView.h"

// A strip above a scroll view's content that says what pulling it down does to the page's bookmark.
class ZQPullToAddBookMarkView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
public:
    static Ref<ZQPullToAddBookMarkView> addToScrollView(UIScrollView& scrollView, bool hasBookMark);

    bool hasBookMark = false;
    Q_SIGNAL void wasPulled(); // far enough, and let go

private:
    void follow(double offset);
};
