/*
 * Flattens the record behind a list row into one FeedTargets: what opens, where it came from, who
 * wrote it and how it is praised. FeedTargets::of tries the record types in turn and the first
 * that fits decides. The helpers for channels and bars fill in what their items have in common,
 * and their callers add the author and the deeds. Fields without a value keep their defaults,
 * which CommunityPushHandler takes as nothing to do.
 */
#include "app/Shared/Feed/FeedTargets.h"

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50API/Feed/FirstPage.h"
#include "app/ZQ50API/People/OtherCenter.h"
#include "app/ZQ50API/People/Publications.h"

namespace {
FeedTargets targetsInChannel(const QString& id, const QString& channel, qint64 type,
                             TargetSource::Kind praiseSource) {
    return {.id = id,
            .page = FeedTargets::Article,
            .articleSource =
                type == ArticleKind::BookGuide ? TargetSource::BookGuide : TargetSource::ChannelArticle,
            .articleChannel = channel,
            .sourceChannel = channel,
            .praiseSource = praiseSource};
}

FeedTargets targetsInBar(const QString& id, const QString& bar) {
    return {.id = id, .page = FeedTargets::Post, .sourceBar = bar, .praiseSource = TargetSource::Post};
}

FeedTargets targetsOfArticle(const ZQBFMArticleInfo& article) {
    using namespace TargetSource;
    // Indexed by the article's type, so the order matters. Type 3 gives ChannelArticle, 4 and 5
    // both give BookGuide, and a type outside the list, such as 6 or -1, falls back to Post.
    static const QList<Kind> praiseSources{Post,           DailyArticle, EarlyChapters,
                                           ChannelArticle, BookGuide,    BookGuide};
    return targetsInChannel(article.digestId, article.channelId, article.type,
                            praiseSources.value(article.type, Post));
}

FeedTargets targetsOfPost(const ZQBFMPostInfo& post) {
    if (post.type == ArticleKind::Post) return targetsInBar(post.digestId, post.barId);
    // A post of another type gets no page, but targetsOfMoment still adds its author and deeds.
    if (post.type != ArticleKind::DailyArticle && post.type != ArticleKind::EarlyChapters) return {};
    const TargetSource::Kind column =
        post.type == ArticleKind::DailyArticle ? TargetSource::DailyArticle : TargetSource::EarlyChapters;
    // A column's item opens as an article although its record is a post. Its own id stands in as
    // the channel, since pushToDetailWithModel opens no article without one; sourceChannel stays
    // empty, so a tap on the source leads nowhere.
    return {.id = post.digestId,
            .page = FeedTargets::Article,
            .articleSource = column,
            .articleChannel = post.digestId,
            .praiseSource = column};
}

FeedTargets targetsOfMoment(const Ref<BookFriendMoment>& moment) {
    const auto* article = qobject_cast<ZQBFMArticleInfo*>(moment.get());
    // Whatever isn't an article is cast to a post without a check, so a further subclass of
    // BookFriendMoment needs its own case before this.
    FeedTargets targets =
        article ? targetsOfArticle(*article) : targetsOfPost(static_cast<ZQBFMPostInfo&>(*moment));
    targets.author = moment->pubCustId;
    targets.deeds = moment->deeds;
    return targets;
}

FeedTargets targetsOfPublication(const Ref<Publication>& publication) {
    FeedTargets targets;
    // A publication of neither class keeps an empty target with only its deeds. The author is left
    // empty for all of them.
    if (const auto* post = qobject_cast<PublishPostModel*>(publication.get()))
        targets = targetsInBar(post->digestId, post->barId);
    if (const auto* article = qobject_cast<PublishArticleModel*>(publication.get()))
        targets =
            targetsInChannel(article->digestId, article->channelId, article->newType, TargetSource::Post);
    targets.deeds = publication->deeds;
    return targets;
}

FeedTargets targetsOfItem(const ZQFirstPageDigestList& item) {
    // Guides in this list are praised as ChannelArticle too, though they open as BookGuide. The
    // item has to come with its digest, channel and user.
    FeedTargets targets = targetsInChannel(item.digest->id, item.channel->channelId, item.digest->type,
                                           TargetSource::ChannelArticle);
    targets.author = item.user->pubCustId;
    targets.deeds = item.digest->deeds;
    return targets;
}
}

FeedTargets FeedTargets::of(const QVariant& model) {
    if (const auto moment = refIn<BookFriendMoment>(model)) return targetsOfMoment(moment);
    if (const auto item = refIn<ZQFirstPageDigestList>(model)) return targetsOfItem(*item);
    if (const auto publication = refIn<Publication>(model)) return targetsOfPublication(publication);
    if (const auto channel = refIn<OtherCenterChannelInfoModel>(model))
        return {.id = channel->_id, .page = Channel};
    return {};
}
