/*
 * Tells the matching draft that something of the user's has turned up in a list, passing on its
 * title, the creation time divided by 1000 and, for a listed post, its content.
 */
#include "app/Services/Posting/Arrivals.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50API/People/Publications.h"

namespace {
const QString& keyOfPost(qint64 kind) {
    if (kind == BarPostListModel::ReadingActivity) return DraftKeys::activity;
    const bool isVote = kind == BarPostListModel::ImageVote || kind == BarPostListModel::WordVote;
    return isVote ? DraftKeys::vote : DraftKeys::post;
}
}

void noteListed(const BarPostListModel& post) {
    if (!UserInfo::isMe(post.custId())) return;
    Draft::of(keyOfPost(post.type))
        ->noteListed({post.title, post.content}, double(post.createDateLong) / 1000);
}

void noteListed(const Publication& own) {
    const auto* post = qobject_cast<const PublishPostModel*>(&own);
    // Whatever is not a post is taken for a guide, whose draft has a key of its own.
    if (!post) return noteListedGuide(own.title, qint64(own.createDateLong));
    Draft::of(keyOfPost(post->postType))->noteListed({own.title}, double(own.createDateLong) / 1000);
}

void noteListedGuide(const QString& title, qint64 created) {
    Draft::of(DraftKeys::guide)->noteListed({title}, double(created) / 1000);
}
