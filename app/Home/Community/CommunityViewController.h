#pragma once

#include "app/ZQ50UI/Widgets/CustomSegmentedControl.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"

// sb://Home/CommunityViewController: the recommended and the followed feed side by side. It can be pushed, or
// be a tab.
class CommunityViewController : public SMPXViewController {
    Q_OBJECT
    FIELD(Ref<CustomSegmentedControl>, segmentedControl)
public:
    void buildData() override;
    void buildUI() override;

    int numberOfPages() override { return 2; }
    Page controllerAtIndex(int index) override;
    Ref<UIScrollView> smp_contentScrollView() override;
    void willScrollToPage(int index) override { segmentedControl->setSelectedSegmentIndex(index, true); }
    void scrollToPage(int) override {} // the followed feed is made when it is wanted

private:
    void buildTitle();
};
