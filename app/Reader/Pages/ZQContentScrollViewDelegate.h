#pragma once

#include "platform/ui/UIView.h"

class ZQContentScrollView;

// Supplies the neighbours of the current page.
class ZQContentScrollViewDatasource {
public:
    virtual ~ZQContentScrollViewDatasource() = default;

    virtual bool contentScrollViewHasPrevPage(ZQContentScrollView*) = 0;
    virtual bool contentScrollViewHasNextPage(ZQContentScrollView*) = 0;
    // A new view; null when there is no such page.
    virtual Ref<UIView> contentScrollViewPageViewBeforePage(ZQContentScrollView*, UIView* current) = 0;
    virtual Ref<UIView> contentScrollViewPageViewAfterPage(ZQContentScrollView*, UIView* current) = 0;
};

class ZQContentScrollViewDelegate {
public:
    virtual ~ZQContentScrollViewDelegate() = default;

    // After every turn, and when a page was made the current one. Animated: the pages have moved.
    virtual void contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView* /*page*/, bool /*animated*/) {
    }
    // Also before the wheel or a key turns the page.
    virtual void contentScrollViewWillBeginDragging(ZQContentScrollView*) {}
    virtual void contentScrollViewWillLoadPrevPage(ZQContentScrollView*) {}
    virtual void contentScrollViewWillLoadNextPage(ZQContentScrollView*) {}
    // The reader has tried to turn to a page that doesn't exist, or may not be read.
    virtual void contentScrollViewAttemptLoadPrevPage(ZQContentScrollView*) {}
    virtual void contentScrollViewAttemptLoadNextPage(ZQContentScrollView*) {}
};
