#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"

// sb://Examples/ExampleSectionsController: a page that makes its proxy itself, with cells that have no code.
class ExampleSectionsController : public ZQTableContentViewController {
    Q_OBJECT
public:
    void buildData() override;

private:
    Ref<ZQ50TableViewWithSectionProxy> proxy;
};
