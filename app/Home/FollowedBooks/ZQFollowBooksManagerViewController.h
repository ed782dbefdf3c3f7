#pragma once

#include "app/Home/FollowedBooks/ZQFollowBooksViewController.h"
#include "platform/ui/components/TitleSegmentedControl.h"

// xib://ZQFollowBooksManagerViewController: the followed serials and the others, each below a tab.
class ZQFollowBooksManagerViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, segmentBackground)
    FIELD(Ref<TitleSegmentedControl>, segmentedControl)
    FIELD(Ref<UIScrollView>, contentScrollView)
public:
    ZQFollowBooksManagerViewController();

    void buildUI() override;
    void viewDidLayoutSubviews() override;

    Q_SLOT void segmentedControlChangedValue();

private:
    Ref<ZQFollowBooksViewController> addPage(bool listsUnfollowed);
    void placePages();
    void updateNavigationBarItems();
    void reloadOtherPage(const ZQFollowBooksViewController* changed);

    Ref<ZQFollowBooksViewController> followedBooksVc, unfollowedBooksVc; // the second once its tab is chosen
};
