/*
 * Declares the list of a column's channels and the business that loads it. The business works by
 * offset, while the controller gives it the code from the route and passes on each cursor. The
 * controller can also sit inside a pager, where it leaves the bar to its parent.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Controller/SWScrollView.h"
#include "app/ZQFramework/Route/Scheme.h"

class ChannelListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(QString, columnName, setColumnName)
public:
    // The cursor is the offset of the first channel wanted, null for the first page.
    AsyncTask<> loadColumnWithCode(const QString& code, const QVariant& cursor);
};

// sb://BookStore/ChannelListController: the channels of one column, alone or as a page of a pager.
class ChannelListController : public ZQTableContentWithProxyViewController,
                              public Routable,
                              public SMPContentController {
    Q_OBJECT
    FIELD(QString, channelCode)
public:
    Schemes schemes() const override { return {{"channelCode", {Scheme::Required, "NSString"}}}; }

    void buildData() override;
    void buildUI() override;
    UIView* navigationBarBackground() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    // change is 1 or -1, one follower more or fewer.
    void countFollower(const QString& channelId, int change);

    const Ref<ChannelListBusiness> column = make<ChannelListBusiness>();
};
