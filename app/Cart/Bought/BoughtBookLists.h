/*
 * Declares the pages for bought books: a container of two lists, and the page of one e-book order.
 * The two lists share a base that owns the business object and answers the container's question
 * for a total, while each subclass picks its own request, the name of its total and what a tap
 * does. Loads go to the business, whose task is handed to showLoading.
 */
#pragma once

#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// code://MyBoughtBookController: the two lists below their header. "pageIndex" 1 begins with the paper books.
class MyBoughtBookController : public MyReadingListController {
    Q_OBJECT
public:
    void loadView() override;
};

// What the two lists share.
class BoughtBookListController : public ZQTableContentWithProxyViewController, public MyReadingListDelegate {
    Q_OBJECT
public:
    QString totalCountNumber() override { return totalText(bought->totalCount()); }
    UIView* navigationBarBackground() override { return nullptr; }
    void buildData() override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    // One for each list, so the e-book total and the paper total never overwrite each other.
    const Ref<ZQMyBoughtBookBusiness> bought = make<ZQMyBoughtBookBusiness>();
};

class ZQMyBoughtEBookController : public BoughtBookListController {
    Q_OBJECT
public:
    QString totalCountName() override { return "电子书累计"; }
    // The cursor is the number of e-books already loaded, whereas the paper list's cursor counts
    // pages; one must not be passed to the other. An invalid QVariant reads as 0 and so starts
    // from the beginning.
    void loadData(const QVariant& cursor) override { showLoading(bought->loadMyBoughtEBookData(cursor)); }
    void handleTableCellEvent(const CellEvent& event) override;
};

class ZQMyBoughtPaperBookController : public BoughtBookListController {
    Q_OBJECT
public:
    QString totalCountName() override { return "纸书累计"; }
    void loadData(const QVariant& cursor) override { showLoading(bought->loadMyBoughtPaperBookData(cursor)); }
    void buildData() override;
    void handleTableCellEvent(const CellEvent& event) override;
    void viewWillAppear(bool animated) override;

private:
    Ref<BoughtPaperBookModel> openedOrder; // it may have been paid meanwhile
};

// sb://MyBook/ZQMyEBookOrderDetailController: what was paid for one e-book. The opener sets its id.
class ZQMyEBookOrderDetailController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(QString, boughtId)
public:
    void buildData() override;
    void buildUI() override;
    void viewDidAppear(bool animated) override;
    void loadData(const QVariant&) override {
        // boughtId is read at each load, so it must be set before the first one. The cursor is
        // ignored, because the order comes as a single part.
        showLoading(bought->loadEBookOrderDetailWithOrderId(boughtId));
    }
    void handleTableCellEvent(const CellEvent&) override {}

private:
    const Ref<ZQMyBoughtBookBusiness> bought = make<ZQMyBoughtBookBusiness>();
};
