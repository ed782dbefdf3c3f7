#pragma once

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// The base of the user's collections, publications and notes, as they stand in a MyReadingListController.
// The layout file words the header and the empty list.
class MyListController : public ZQTableContentWithProxyViewController,
                         public MyReadingListDelegate,
                         public Routable {
    Q_OBJECT
    FIELD(QString, userPubId) // the list is the user's own, whatever this says
    FIELD(QString, countName)
    FIELD(QString, emptyImage)
    FIELD(QString, emptyText)

public:
    Schemes schemes() const override { return {{"userPubId", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    QString totalCountName() override { return countName; }
    QString totalCountNumber() override { return totalText(list()->totalCount()); }

protected:
    virtual Ref<MyListBusiness> list() const = 0;

    template <typename Item>
    static Ref<Item> itemOf(const CellEvent& event) {
        return refIn<Item>(ZQ50TableViewCellProtocol::of(event.cell.get())->viewModel->model);
    }
};
