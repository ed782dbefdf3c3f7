#pragma once

#include "app/ZQ50UI/Widgets/CustomSegmentedControl.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"

// sb://Examples/ExamplePagerController: three pages side by side, which follow a drag and the titles above
// them.
class ExamplePagerController : public SMPXViewController {
    Q_OBJECT
public:
    void buildUI() override;
    int numberOfPages() override;
    Page controllerAtIndex(int index) override;
    void didScrollToPage(int index) override;

private:
    Ref<CustomSegmentedControl> titles;
};
