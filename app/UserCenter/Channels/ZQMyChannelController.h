/*
 * Declares the page of the user's own channels, with a business that pages by subscription id and
 * publishes a total, and a controller that passes this total on to the reading list around it.
 */
#pragma once

#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class ZQMyChannelBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(std::optional<qint64>, total, setTotal) // none before an answer
public:
    // lastSubId is the subId of the last row received; a null one starts both the list and
    // rowCount over.
    AsyncTask<> loadMyChannel(const QVariant& lastSubId);

private:
    // Rows received since the list last started over. It is kept between loads because an answer
    // holds just its own page, while the total covers the whole list.
    qint64 rowCount = 0;
};

class ZQMyChannelCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imgChannelIcon)
    FIELD(Ref<UILabel>, lblChannelName)
    FIELD(Ref<UILabel>, lblChannelDescription)
public:
    void setModel(const QVariant& model) override;
};

// sb://MyBook/ZQMyChannelController: the channels that the user runs or follows.
class ZQMyChannelController : public ZQTableContentWithProxyViewController, public MyReadingListDelegate {
    Q_OBJECT
public:
    QString totalCountName() override { return "频道累计"; }
    // The total is still without a value before the first answer, and totalText is given it in
    // that state, too.
    QString totalCountNumber() override { return totalText(channelBusiness->total()); }

    UIView* navigationBarBackground() override { return nullptr; }
    void buildData() override;
    void buildUI() override;
    // Shows the loading state for reloads after a follow or unfollow as well, since they come
    // through here.
    void loadData(const QVariant& cursor) override { showLoading(channelBusiness->loadMyChannel(cursor)); }
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    const Ref<ZQMyChannelBusiness> channelBusiness = make<ZQMyChannelBusiness>();
};
