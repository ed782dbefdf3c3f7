#pragma once

#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/web/UIWebView.h"

#include <QDateTime>

class AuthorList;
class Channel;
class DiscoverDetailRequest;
class EbookInfo;

// An article above its page's rows: title, body, channel, book and counts. Its buttons are the page's.
class ArticleHeaderView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, chapterTitle)
    FIELD(Ref<UILabel>, author) // its links are the authors' places in the article's list
    FIELD(Ref<UILabel>, timeLable)
    FIELD(Ref<UIWebView>, detailView)
    FIELD(Ref<NSLayoutConstraint>, webviewHeight)
    FIELD(Ref<NSLayoutConstraint>, roomForBody) // that is still on its way

    FIELD(Ref<UIView>, bgView) // the channel
    FIELD(Ref<UIImageView>, channelImage)
    FIELD(Ref<UILabel>, channelTitle)
    FIELD(Ref<UILabel>, channelSummary)
    FIELD(Ref<UIButton>, subscribe)

    FIELD(Ref<UIView>, containView) // the book
    FIELD(Ref<ZQ50CoverView>, bookCover)
    FIELD(Ref<UILabel>, bookTitle)
    FIELD(Ref<UILabel>, bookAuthor)
    FIELD(Ref<UILabel>, bookSummary)
    FIELD(Ref<UILabel>, bookInfo)
    FIELD(Ref<UILabel>, bookPrice)

    FIELD(Ref<UILabel>, topCnt)
    FIELD(Ref<UILabel>, reviewCnt)
    FIELD(Ref<UILabel>, clickCnt)
    FIELD(Ref<UIButton>, strategyPublishButton)
public:
    enum FollowState { NotFollowing, Following, AskedToStop };

    void showArticle(const DiscoverDetailRequest& answer, bool isGuide);
    void showTime(); // in words that change with the day

    FollowState followState() const { return following; }
    void setFollowState(FollowState state);

private:
    void setAuthorText(const QList<Ref<AuthorList>>& authors);
    void genChannelInfo(const DiscoverDetailRequest& answer);
    void genBookInfo(const Ref<EbookInfo>& book);

    QDateTime published;
    Subscription followingDeeds;
    FollowState following = NotFollowing;
};
