/*
 * Declares the controller that shows the moments in a table and handles their events. It keeps one
 * business for its whole life and hands it to the base class in buildData.
 */
#pragma once

#include "app/Discover/Moments/DiscoverBookFriendMomentsBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

class DiscoverBookFriendMomentCell;
class ZQBFMArticleInfo;
class ZQBFMPostInfo;

// sb://Discover/DiscoverBookFriendMomentsController: what the users whom the reader follows have published.
class DiscoverBookFriendMomentsController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    // Event numbers come from DiscoverBookFriendMomentCell::Event, or are CellEvent::Selected for
    // the row itself.
    void handlePostEvent(ZQBFMPostInfo& post, int event);
    void handleArticleEvent(ZQBFMArticleInfo& article, int event);

    const Ref<DiscoverBookFriendMomentsBusiness> bookFriendMomentsBusiness =
        make<DiscoverBookFriendMomentsBusiness>();
};
