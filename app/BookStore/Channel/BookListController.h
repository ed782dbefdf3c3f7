#pragma once

#include "app/ZQ50API/Channel/ChannelRecords.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

class BookListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    FIELD(Ref<BookListRequest>, detail) // once it is here
public:
    AsyncTask<> loadBookListWithID(const QString& bookListId); // all of it is one page
};

// sb://BookStore/BookListController: one of a channel's book lists.
class BookListController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, channelID)
    FIELD(QString, bookListID)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void share();

private:
    const Ref<BookListBusiness> list = make<BookListBusiness>();
};
