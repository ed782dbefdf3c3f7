/*
 * Chooses the layout of a feed row. Both feedRow overloads reduce their record to a variant, whose
 * name completes that of the nib, and hand the record along as the row's model.
 */
#include "app/Home/Feed/FeedRows.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50API/Feed/FirstPage.h"

namespace {
QString articleVariant(quint64 type, quint64 cardType) {
    if (type == ArticleKind::BookGuide) return "LeftImage_Hot";
    if (type != ArticleKind::DailyArticle) return "BigImage_Hot";
    static const QStringList cards{"TitleDesc_Hot", "LeftImage_Hot", "BigImage_Hot", "MoreImage_Hot"};
    // Card types 0 to 3 pick by position, so 2 gives BigImage_Hot; 4 and above fall back to
    // TitleDesc_Hot.
    return cards.value(cardType, cards.first());
}

QString postVariant(const ZQBFMPostInfo& post) {
    if (post.postType == BarPostListModel::ImageVote) return "ImageVote";
    if (post.postType == BarPostListModel::WordVote) return "WordVote";
    if (post.postType == BarPostListModel::ReadingActivity) return "ReadActivity";
    if (post.imgList.isEmpty()) return "TitleDesc";
    // One or two pictures make LeftImage, three or more MoreImage; none has been dealt with above.
    return post.imgList.size() < 3 ? "LeftImage" : "MoreImage";
}

Ref<ZQ50TableViewCellViewModel> rowInVariant(const QString& variant, const Ref<Object>& record) {
    return ZQ50TableViewCellViewModel::modelWithNib("ZQCommunityFocusAndHotCell_" + variant, record);
}
}

Ref<ZQ50TableViewCellViewModel> feedRow(const Ref<ZQFirstPageDigestList>& item) {
    return rowInVariant(articleVariant(item->digest->type, item->digest->cardType), item);
}

Ref<ZQ50TableViewCellViewModel> feedRow(const Ref<BookFriendMoment>& moment) {
    if (const auto* article = qobject_cast<ZQBFMArticleInfo*>(moment.get()))
        return rowInVariant(articleVariant(article->type, article->cardType), moment);
    // The cast is unchecked: a moment that is no article must be a post.
    return rowInVariant(postVariant(static_cast<const ZQBFMPostInfo&>(*moment)), moment);
}
