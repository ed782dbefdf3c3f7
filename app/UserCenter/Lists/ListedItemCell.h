#pragma once

#include "app/Shared/Activities/ActivityDisplayView.h"
#include "app/Shared/Votes/VoteOptionsGroupViews.h"
#include "app/UserCenter/Lists/StoreUpStarView.h"
#include "app/UserCenter/Lists/ZQFromView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// The base of the rows of collected and published things. Each class has several layouts; what a layout
// lacks is not filled.
class ListedItemCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTitle)
    FIELD(Ref<UILabel>, lblContent)
    FIELD(Ref<ZQFromView>, fromView)
    FIELD(Ref<StoreUpStarView>, storeUpImageView)
    FIELD(QList<Ref<UIImageView>>, imageViewList)
    FIELD(Ref<WordVoteOptionsGroupView>, wordOptionView)
    FIELD(Ref<ImageVoteOptionsGroupView>, imageOptionView)
    FIELD(Ref<UILabel>, lblVoteStatus)
    FIELD(Ref<ActivityDisplayView>, activityView)

public:
    enum Event { Star = 0, Source = 1, Bar = 2, Publisher = 5 };

    void awakeFromNib() override;

protected:
    void sendOnTap(UIView* view, Event event);
    void showTexts(const QString& title, const QString& content);
    // In place of the texts of what is deleted or hidden stands a notice about the "贴" or "文章".
    template <typename Item>
    void showTextsOrNotice(const Item& item, const QString& kind) {
        if (item.isDel != 1 && item.isShow != 0) return showTexts(item.title, item.remark);
        showTexts({}, "该" + kind + (item.isDel == 1 ? "内容已被删除！" : "内容已被屏蔽！"));
    }
    // Of several views those without an address are hidden; a single one shows the placeholder.
    void showPictures(const QStringList& addresses);
    void showSmallPictures(const QStringList& addresses); // their small variants
    void showVote(const Ref<VoteItemListInfo>& vote);

    template <typename Post>
    void showBodyOfPost(const Post& post, quint64 date) {
        showPictures({post.smallPic1Path, post.smallPic2Path, post.smallPic3Path});
        showVote(post.voteInfo);
        showVoteStatus(post.articleItemsCount, post.deadline);
        showActivity(post.planActivityInfo);
        showSource(post.barName, post.barImgUrl, "barLogo", date);
    }
    void showSource(const QString& name, const QString& icon, const QString& placeholder, quint64 date);

private:
    void showVoteStatus(qint64 optionCount, qint64 deadline);
    void showActivity(const Ref<Activitylist>& activity);
};
