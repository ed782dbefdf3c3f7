#pragma once

#include "app/Shared/Votes/VoteOptionsGroupViews.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class BookFriendMoment;
class Deeds;
class ZQBFMArticleInfo;
class ZQBFMPostInfo;

// The first line of a moment: who has published what, and when.
class MomentAuthorView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImageView)
    FIELD(Ref<UIImageView>, VImageView)
    FIELD(Ref<UILabel>, userNameLabel)
    FIELD(Ref<UILabel>, publishLabel)
    FIELD(Ref<UILabel>, timeLabel)
public:
    MomentAuthorView() { loadView(); }
    void show(const BookFriendMoment& moment, const QString& published);
};

// The last line: where it comes from, and its counts.
class MomentFooterView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, fromLabel)
    FIELD(Ref<UIButton>, fromButton)
    FIELD(Ref<UIButton>, commentButton)
    FIELD(Ref<ZQBubbleButton>, praiseButton)
public:
    MomentFooterView() { loadView(); }
    void showSource(const QString& text,
                    const QString& name); // the text is coloured from its third character
    void showDeeds(const Deeds& deeds);
};

// A moment, in one of the layouts DiscoverBookFriendMomentsCell_Style1 to …Style6; each has only the views
// that it needs. It follows the moment's praise.
class DiscoverBookFriendMomentCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<MomentAuthorView>, authorView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(QList<Ref<UIImageView>>, pictureViews)
    FIELD(Ref<WordVoteOptionsGroupView>, wordVoteGroupView)
    FIELD(Ref<ImageVoteOptionsGroupView>, imageVoteGroupView)
    FIELD(Ref<MomentFooterView>, footerView)
public:
    enum Event {
        Praise = 1000,
        SourceOfPost = 2000,
        SourceOfArticle = 3000,
        Picture = 4000, // with its index as the fourth value
        Author = 5000,
        Comments = 6000,
    };

    Ref<BookFriendMoment> moment() const;
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    void showPost(const ZQBFMPostInfo& post);
    void showArticle(const ZQBFMArticleInfo& article);
    void praiseTapped();

    Subscription following;
};
