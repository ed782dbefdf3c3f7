#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"

// A page of the reader's settings: a dark navigation bar, and a back button of its own.
class ZQReaderSettingPage : public ZQViewController {
    Q_OBJECT
public:
    ZQReaderSettingPage() { setEdgesForExtendedLayout(NoEdge); }

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;

protected:
    Q_SLOT virtual void backBtnClicked() {}
};
