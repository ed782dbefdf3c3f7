/*
 * Declares the container for the three tabs. A route can open it, with an optional parameter for
 * the tab to start on, and its segment control reports to it as delegate.
 */
#pragma once

#include "app/Shelf/Page/ZQSegmentControl.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIScrollView.h"

// sb://CloudShelf/ZQCloudShelfViewController: all that the account holds, in three tabs.
class ZQCloudShelfViewController : public ZQViewController, public Routable, public ZQSegmentControlDelegate {
    Q_OBJECT
    FIELD(int, defaultSelectedIndex) // only Monthly counts
    FIELD(Ref<UIView>, headerView)
    FIELD(Ref<UIScrollView>, contentScrollView)
public:
    // The values serve as segment index, child controller index and page position, so the titles
    // in buildTabs() and the addPage() calls have to keep this order.
    enum Tab { Bought, Borrowed, Monthly };

    Q_SLOT void searchBtnClicked();
    Q_SLOT void iapBooksBtnClicked();

    Schemes schemes() const override;
    void buildUI() override;
    void viewDidLayoutSubviews() override;
    void selectedItemAtIndex(int index) override;

private:
    void buildTabs();
    void addPage(const Ref<UIViewController>& page);

    Ref<ZQSegmentControl> segmentControl;
    Ref<UIBarButtonItem> searchItem, menuItem;
    int selectedIndex = Bought;
};
