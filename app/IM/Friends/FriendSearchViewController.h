#pragma once

#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITableView.h"

// A page with a search field in place of the navigation bar. A veil lies over its list until something is
// typed; a tap on the veil leaves the page.
class FriendSearchViewController : public ZQViewController,
                                   public UITableViewDataSource,
                                   public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIView>, searchMaskView)
public:
    void buildUI() override;
    UIView* navigationBarBackground() override { return nullptr; }
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

    virtual void searchWithText(const QString& text) = 0;
    Q_SLOT void leave();

protected:
    const Ref<ZQShareSearchMaskView> topSearchView = ZQShareSearchMaskView::maskView();

private:
    bool hasAppeared = false;
};
