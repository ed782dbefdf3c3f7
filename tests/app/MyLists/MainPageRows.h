/*
 * Shows rows without the page they normally belong to: rowsOf waits for a load and takes the rows
 * from its business, and show puts them into a table that is built once and reused.
 */
#pragma once

#include "app/UserCenter/Collections/StoreUpBusinesses.h"
#include "tests/app/MyLists/OwnLists.h"

// A bare table for rows whose page is elsewhere.
struct MainPageRows : OwnLists {
    void show(const CellViewModels& rows) {
        if (!page) {
            page = make<ZQTableContentWithProxyViewController>();
            page->business = make<ZQBusiness>();
            page->tableView = make<UITableView>();
            page->tableView->setSeparatorStyle(UITableView::SeparatorNone);
            page->view()->addSubview(page->tableView);
            page->tableView->pinEdges(page->view());
            push(page);
        }
        // Clears what an earlier call left in the table before the new rows arrive.
        page->proxy->reset();
        page->business->setModel(QVariant::fromValue(rows));
        settle();
    }
    static CellViewModels rowsOf(const Ref<ZQBusiness>& business, const AsyncTask<>& load) {
        EXPECT_TRUE(ended(load).succeeded());
        return business->model().value<CellViewModels>();
    }

    Ref<ZQTableContentWithProxyViewController> page;
};
