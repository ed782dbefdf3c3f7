#pragma once

#include "app/Home/FollowedBooks/ZQFollowBooksViewController.h"
#include "platform/ui/components/TitleSegmentedControl.h"

// xib://ZQFollowBooksManagerViewController: two lists of followed serials below their tabs.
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
    Ref<ZQFollowBooksViewController> addPage();
    void placePages();
    void updateNavigationBarItems();

    Ref<ZQFollowBooksViewController> followedBooksVc, unfollowedBooksVc; // the second once its tab is chosen
};
