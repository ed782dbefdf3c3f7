/*
 * Declares the list page for reading activities, which is opened by route or by class and fills
 * itself from one business object.
 */
#pragma once

#include "app/ReadingActivity/Mine/MyAcitvityListCell.h"
#include "app/ReadingActivity/Mine/MyActivityListBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://UserCenter_New/MyReadingActivityListVC: the user's reading activities, or those of a column.
class MyReadingActivityListVC : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, columnCode)

public:
    // The code is optional because its absence has a meaning: the page then lists the user's own
    // activities.
    Schemes schemes() const override { return {{"columnCode", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    Q_SLOT void publishAction();
    Q_SLOT void handleMyAcitvityListCellEvent(MyAcitvityListCell* cell, const NSIndexPath&, int event,
                                              UIView*);

private:
    // The typed handle to the object that buildData also stores in business, needed for the calls
    // that belong to this list.
    const Ref<MyActivityListBusiness> activityBusiness = make<MyActivityListBusiness>();
};
