/*
 * Declares a pager whose pages come from one list of tabs. The list is empty until loadData
 * succeeds, so numberOfPages is 0 at first and controllerAtIndex has nothing to build from.
 */
#pragma once

#include "app/BookStore/Front/StoreFrontBusiness.h"
#include "app/Services/WebPages/NSCache.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"
#include "platform/ui/components/TitleSegmentedControl.h"

// sb://BookStore, the store's tab: the seller's web pages side by side. Each loads when it first shows.
class StoreFrontController : public SMPXViewController {
    Q_OBJECT
    FIELD(Ref<TitleSegmentedControl>, titles)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    int numberOfPages() override { return tabs.size(); }
    Page controllerAtIndex(int index) override;
    bool stopPreLoadingPage() override { return true; }
    // Both hooks run showTab, so the selected title follows a scroll as well as a tap.
    void willScrollToPage(int index) override { showTab(index); }
    void didScrollToPage(int index) override { showTab(index); }

private:
    void buildBarButtons();
    void showTabs(const QList<StoreTab>& all);
    void showTab(int index);
    Q_SLOT void titleTapped();

    const Ref<StoreFrontBusiness> store = make<StoreFrontBusiness>();
    // Handed to each page that controllerAtIndex makes, so the tabs share one cache.
    const Ref<NSCache> dataCache = make<NSCache>();
    QList<StoreTab> tabs;
};
