/*
 * Declares a list page for another user's channels in three parts: a business that fetches, a cell
 * that shows one channel, and a controller that joins them.
 */
#pragma once

#include "app/Shared/Widgets/ScrollViewContainer.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class ZQTheirsGetChannelListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    // The createDate is that of the last row received, or empty to start the list over.
    AsyncTask<> getPersonalChannelListWithCreateDate(const QVariant& createDate, const QString& userPubId);
};

class ZQPersonalChannelListCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, photoView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, briefLabel)
public:
    void setModel(const QVariant& model) override;
};

// sb://UserCenter/TheirsChannelListController: the channels that somebody else runs or follows.
class TheirsChannelListController : public ZQTableContentWithProxyViewController,
                                    public ZQScrollViewContainerProtocol,
                                    public Routable {
    Q_OBJECT
    FIELD(QString, userPubId)
public:
    // A route has to bring userPubId, because loadData sends it with its requests.
    Schemes schemes() const override { return {{"userPubId", {Scheme::Required, "NSString"}}}; }
    UIScrollView* scrollView() override;

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void showPromptViewForPromptType(int code) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

protected:
    // Replaces the base class's refresh accessory with the invisible one, whose state loadData
    // asks for.
    void buildUI_AddRefreshAccessory() override;

private:
    // Made together with the page and never exchanged. The base class gets the same object as its
    // business, while this typed reference serves loadData.
    const Ref<ZQTheirsGetChannelListBusiness> channelListBusiness = make<ZQTheirsGetChannelListBusiness>();
};
