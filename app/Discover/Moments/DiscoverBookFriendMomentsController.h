#pragma once

#include "app/Discover/Moments/DiscoverBookFriendMomentsBusiness.h"
#include "app/Services/Posting/PraiseCommentBusiness.h"
#include "app/Shared/Posts/PostDetailControllerDelegate.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

struct Notification;
class DiscoverBookFriendMomentCell;
class ZQBFMArticleInfo;
class ZQBFMPostInfo;

// sb://Discover/DiscoverBookFriendMomentsController: what the users whom the reader follows have published.
class DiscoverBookFriendMomentsController : public ZQTableContentWithProxyViewController,
                                            public PostDetailControllerDelegate {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;
    void refreshPostList() override { loadData({}); }

private:
    void handlePostEvent(ZQBFMPostInfo& post, int event);
    void handleArticleEvent(ZQBFMArticleInfo& article, int event);
    void praise(BookFriendMoment& moment, int targetSource);
    void changeMoment(const QString& id, const std::function<void(BookFriendMoment&)>& change);
    void showCountsOfArticle(const QVariantMap& left);
    void followPost(const Notification& notification);

    const Ref<DiscoverBookFriendMomentsBusiness> bookFriendMomentsBusiness =
        make<DiscoverBookFriendMomentsBusiness>();
    const Ref<PraiseCommentBusiness> praiseCommentBusiness = make<PraiseCommentBusiness>();
};
