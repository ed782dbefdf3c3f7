#pragma once

#include "app/ZQ50UI/Widgets/TBSegmentedControl.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Controller/SMPViewController.h"

// code://ZQBookBarSquareViewController: the way into the bars, with the pages "广场" and "热贴".
class ZQBookBarSquareViewController : public SMPViewController {
    Q_OBJECT
    FIELD(Ref<TBSegmentedControl>, segmentControl)
public:
    void buildUI() override;
    void viewDidAppear(bool animated) override;

    int numberOfPages() override { return 2; }
    Page controllerAtIndex(int index) override;
    void didMoveToPage(UIViewController* page) override;

private:
    void creatBarAction();
    void showGuideIfNeeded(); // about the bars, once they are there

    Ref<ZQHelperView> searchBarHelperView;
};
