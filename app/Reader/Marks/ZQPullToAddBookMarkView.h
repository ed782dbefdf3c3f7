#pragma once

#include "platform/ui/UILabel.h"
#include "platform/ui/UIScrollView.h"

// A strip above a scroll view's content that says what pulling it down does to the page's bookmark. It only
// says so: adding and removing are left to whoever handles the release.
class ZQPullToAddBookMarkView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
public:
    static Ref<ZQPullToAddBookMarkView> addToScrollView(UIScrollView& scrollView, bool hasBookMark);

    bool hasBookMark = false;

private:
    void follow(double offset);
};
