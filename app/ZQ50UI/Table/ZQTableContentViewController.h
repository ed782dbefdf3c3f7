#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITableView.h"

// A page with a list that loads page by page. Pulling it down calls loadData without a cursor, reaching its
// end calls it with begin. When the answer is there, a subclass sets begin to the next cursor, which ends the
// waiting, and hasMoreData. An error of the page ends the waiting too. With a ZQSupportPagingBusiness,
// made before this class's buildData, all that happens by itself.
class ZQTableContentViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    OBSERVED(QVariant, begin, setBegin)
    OBSERVED(bool, hasMoreData, setHasMoreData) // switches loading more on and off
public:
    ~ZQTableContentViewController() override;

    // Both are off after this class's buildUI.
    bool enableRefreshAccessory() const { return refreshes; }
    void setEnableRefreshAccessory(bool enabled);
    bool enableLoadMoreAccessory() const { return loadsMore; }
    void setEnableLoadMoreAccessory(bool enabled);

    // Shows that the list loads, until the task ends: by the header or footer that asked, else by a HUD.
    void showLoading(const AsyncTask<>& task);
    void endRefreshing(); // for a load that fails without an error of the page

    void buildData() override;
    void buildUI() override;
    void buildAccessbility() override;

protected:
    bool isReadOn() override;
    virtual void buildUI_AddRefreshAccessory();
    void configRefreshHeader(); // gives the table's header its look

private:
    void followHasMoreData();

    AsyncTask<> lastLoad;
    bool refreshes = false;
    bool loadsMore = false;
    bool hasLaterPages = false;
};
