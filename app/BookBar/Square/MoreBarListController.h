/*
 * Declares a paged list of bars whose rows and state come from one BarListBusiness. The route
 * fills the fields before buildUI uses them for the first load.
 */
#pragma once

#include "app/BookBar/Square/BarListBusiness.h"
#include "app/BookBar/Square/SquareCell_list.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// code://MoreBarListController: all bars of one module of the square, or of one tag.
class MoreBarListController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, barModuleId)
    FIELD(int, cellType)
    FIELD(QString, vcTitle)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    // A null cursor stands for page number 0 in the request.
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    // The name is made of the cell's class and "Event", as in ShareToBarListController.
    Q_SLOT void handleSquareCell_listEvent(SquareCell_list* cell, const NSIndexPath&, int event, UIView*);

private:
    const Ref<BarListBusiness> moreBarListBusiness = make<BarListBusiness>();
};
