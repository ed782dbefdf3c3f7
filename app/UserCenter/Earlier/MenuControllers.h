/*
 * Declares the base of the fixed menus and its two tables. The base answers the table view's
 * questions from sections, so that a subclass mainly has to fill this in buildData. The table that
 * is also a ZQScrollViewContainerProtocol can stand below a collapsing header, which follows its
 * scroll view.
 */
#pragma once

#include "app/Shared/Widgets/ScrollViewContainer.h"
#include "app/ZQFramework/Controller/ZQTableViewController.h"

// A fixed table whose rows each open a page.
class MenuTableController : public ZQTableViewController {
    Q_OBJECT
public:
    void buildUI() override;
    int numberOfSectionsInTableView(UITableView*) override { return int(sections.size()); }
    // Reads without a range test, relying on the table to ask only for sections counted above.
    int numberOfRowsInSection(UITableView*, int section) override { return int(sections[section].size()); }
    double heightForHeaderInSection(UITableView*, int) override { return 10; }
    // An empty view, so the gap of 10 above each section carries no title.
    Ref<UIView> viewForHeaderInSection(UITableView*, int) override { return make<UIView>(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

protected:
    struct Entry {
        QString title;
        QString imageName;
        // Has to be set in each entry: a tap calls it without a test, and an empty std::function
        // throws.
        std::function<void()> open;
    };

    // The outer index is the section, the inner one the row, as in NSIndexPath.
    QList<QList<Entry>> sections;
};

// sb://UserCenter/ZQManagerViewController: the third page of UserCenterController.
class ZQManagerViewController : public MenuTableController, public ZQScrollViewContainerProtocol {
    Q_OBJECT
public:
    UIScrollView* scrollView() override;
    void buildData() override;
    void buildUI() override;
};

// sb://MyBook/ZQMyBookController: orders, bars, channels and book friends.
class ZQMyBookController : public MenuTableController {
    Q_OBJECT
public:
    void buildData() override;
};
