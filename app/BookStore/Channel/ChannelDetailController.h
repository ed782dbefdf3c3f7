/*
 * Declares the controller of a channel's page. It is reached by a route that must bring channelID,
 * and its rows and its follow state live in the business it owns.
 */
#pragma once

#include "app/BookStore/Channel/ChannelDetailBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://BookStore/ChannelDetailController: a channel with its book lists and articles.
class ChannelDetailController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, channelID)
public:
    Schemes schemes() const override { return {{"channelID", {Scheme::Required, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void share();

private:
    void observeNews();
    void toggleFollowing();

    // Made with the controller and never replaced, so observers and loads work on the same detail.
    const Ref<ChannelDetailBusiness> channel = make<ChannelDetailBusiness>();
};
