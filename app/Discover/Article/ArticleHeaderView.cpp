/*
 * Fills the header of an article from the server's answer. showArticle may run again with a newer
 * answer: it sets the parts anew and replaces the subscription that keeps the three counts in step
 * with the article's deeds. Parts for which the answer has nothing are hidden and collapsed by
 * setAbsent, and the channel and book methods then stop before they read a missing record.
 */
#include "app/Discover/Article/ArticleHeaderView.h"

#include "app/Discover/Article/ArticleCells.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

#include <QDateTime>

REGISTER_CLASS(ArticleHeaderView)

namespace {
void setAbsent(const Ref<UIView>& part, bool isAbsent) {
    part->setHidden(isAbsent);
    // Hiding alone would leave the part's room empty in the layout.
    setCollapsed(part.get(), isAbsent);
}
}

void ArticleHeaderView::showArticle(const DiscoverDetailRequest& answer, bool isGuide) {
    const DigestDetail& article = *answer.digestDetail;
    chapterTitle->setText(article.cardTitle);
    setAuthorText(article.authorList);
    // The date comes in milliseconds. Dividing by 1000 gives seconds, and the remainder is
    // dropped.
    published = QDateTime::fromSecsSinceEpoch(article.showStartDate / 1000);
    showTime();
    setAbsent(strategyPublishButton, !isGuide || answer.canBeDel == 1);
    genChannelInfo(answer);
    genBookInfo(article.ebookInfo);

    const auto show = [](UILabel& label, qint64 count) {
        label.setText(ZQ50Formater::stringFromRoundingNumber(std::max<qint64>(count, 0)));
    };
    // Without this the deeds of the article shown before could go on writing into the same labels.
    followingDeeds.cancel();
    followingDeeds = article.deeds->follow(this, [=, this](const Deeds& deeds) {
        show(*clickCnt, deeds.readCount());
        show(*topCnt, deeds.praiseCount());
        show(*reviewCnt, deeds.commentCount());
    });
}

void ArticleHeaderView::showTime() {
    timeLable->setText(ZQ50Formater::dateTimeStringNoSecondsWithDate(published));
}

// Names at most three authors and makes each name a link. For "AB", an empty name and "CDE" the
// text is "文/ AB CDE", with the ranges {3, 2} and {6, 3} under the keys 0 and 2. A key stays the
// place in the list even when an empty name is skipped.
void ArticleHeaderView::setAuthorText(const QList<Ref<AuthorList>>& authors) {
    QString text = "文/";
    QMap<int, NSRange> links;
    for (int place = 0; place < std::min<qsizetype>(authors.size(), 3); ++place) {
        const QString& name = authors[place]->name;
        if (name.isEmpty()) continue;
        links[place] = {text.size() + 1, name.size()};
        text += " " + name;
    }
    // Authors without a usable name get one substitute, which is no link. With no authors at all
    // only the prefix remains.
    if (links.isEmpty() && !authors.isEmpty()) text += " " + shownName({});
    author->setText(text);
    // The ranges count positions in the finished text, so the links follow setText.
    for (const auto [place, range] : links.asKeyValueRange())
        author->addLink(QString::number(place), range);
}

void ArticleHeaderView::genChannelInfo(const DiscoverDetailRequest& answer) {
    const Ref<Channel> channel = answer.channel;
    setAbsent(bgView, !channel || channel->channelId.isEmpty());
    if (bgView->isHidden()) return;
    channelImage->setImageWithURL(channel->channelIcon, {});
    channelTitle->setText(channel->channelTitle);
    channelSummary->setText(channel->channelDesc);
    setAbsent(subscribe, channel->isOwner);
    setFollowState(answer.subscribe == 1 ? Following : NotFollowing);
}

void ArticleHeaderView::setFollowState(FollowState state) {
    // The state is the index, so the rows keep the order of FollowState: AskedToStop is 2 and
    // takes the third. A new state needs a row here.
    const struct {
        const char* title;
        QColor color;
        const char* image;
    } looks[] = {{"订阅", {255, 0, 0}, "channel_follow_state_add"},
                 {"已订阅", {50, 160, 10}, "channel_follow_state_followed"},
                 {"取消订阅", {255, 120, 50}, "channel_follow_state_remove"}};
    following = state;
    subscribe->setTitle(looks[state].title);
    subscribe->setTitleColor(looks[state].color);
    subscribe->setBorderColor(looks[state].color);
    subscribe->setImage(UIImage::imageNamed(looks[state].image));
}

void ArticleHeaderView::genBookInfo(const Ref<EbookInfo>& book) {
    setAbsent(containView, !book || book->productId.isEmpty());
    if (containView->isHidden()) return;
    showCoverOf(*book, *bookCover);
    bookInfo->setText(book->isPaperBook ? "纸质书：" : "电子书：");
    bookTitle->setText(book->bookName);
    bookAuthor->setText(book->bookAuthor);
    bookSummary->setText(book->editorRecommend);
}

#include "moc_ArticleHeaderView.cpp"
