/*
 * Fills the tables with posts written as JSON, together with their votes, shared books, praises
 * and comments. seedPost inserts the post first, because the helpers then update that row or refer
 * to its id. People are given by short names, which personCalled turns into user ids.
 */
#include "standin/posts/PostSeed.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/comments/Comments.h"
#include "standin/pictures/Pictures.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"

namespace standin {
// The position of a name here is its position in People::all, so both must keep the same order. An
// unknown name is a fault rather than a post by nobody.
qint64 personCalled(const QString& name) {
    static const QStringList names =
        QString("lin zhou shen gu su chen ye lu tang han jiang xu").split(' '); // as in People::all
    if (!names.contains(name)) fault("nobody is called " + name);
    return People::all[names.indexOf(name)];
}

namespace {
QStringList wordsOf(const QJsonValue& text) { return text.toString().split(' ', Qt::SkipEmptyParts); }

// The separator depends on the table: posts and vote items join pictures with a comma, comments
// with a semicolon.
QString scenePictures(const QJsonValue& scenes, QChar separator) {
    QStringList addresses;
    for (const QString& scene : wordsOf(scenes))
        addresses << pictureAddress(scene);
    return addresses.join(separator);
}

// The first option decides the kind of vote: if it has a picture, the whole is an image vote. When
// several choices are allowed, all options may be chosen.
void seedVote(World& world, qint64 post, const QJsonValue& vote) {
    const QJsonArray options = vote["options"].toArray();
    world.update("posts", post,
                 {{"type", options[0]["picture"].isString() ? PostType::ImageVote : PostType::WordVote},
                  {"deadline", world.inDays(vote["daysLeft"].toDouble())},
                  {"isAnonymous", vote["anonymous"].toBool()},
                  {"maxSelectionCount", vote["several"].toBool() ? options.size() : 1}});
    // Votes follow the post at steps of 23 minutes, counted on through all options: the first
    // comes 23 minutes after it, the third 69.
    qint64 time = world.get("posts", post).number("created");
    for (const QJsonValue option : options) {
        const qint64 item = world.insert("voteItems", {{"postId", post},
                                                       {"text", option["text"].toString()},
                                                       {"picture", scenePictures(option["picture"], ',')}});
        for (const QString& voter : wordsOf(option["voters"]))
            world.insert("votes", {{"postId", post},
                                   {"itemId", item},
                                   {"userId", personCalled(voter)},
                                   {"created", time += 23 * 60'000}});
    }
}

// The cover replaces whatever pictures the post was given.
void seedSharedBook(World& world, qint64 post, const QString& title) {
    const Row book = world.get("books", bookTitled(world, title));
    world.update("posts", post,
                 {{"type", PostType::SharedBook},
                  {"shareSourceId", book.text("id")},
                  {"saleId", book.number("id")},
                  {"bookType", book.number("mediaType")},
                  {"pictures", coverOf(book)}});
}

// In each group, one answers the one before.
void seedConversation(World& world, qint64 post, const QJsonArray& groups, double hours) {
    // The hours shrink by 7 percent with each line and go on over the groups: under a post 10
    // hours old the comments are 9.3 and then about 8.65 hours old. So each is newer than the one
    // before, and none is older than the post.
    for (const QJsonValue group : groups) {
        // Empty again for each group, so its first line answers the post itself.
        Row answered;
        for (const QJsonValue line : group.toArray()) {
            const qint64 id = addComment(
                world, {TargetSource::Post, post}, personCalled(line[0].toString()), line[1].toString(),
                answered,
                {{"pictures", scenePictures(line[2], ';')}, {"created", world.hoursAgo(hours *= 0.93)}});
            answered = world.get("comments", id);
        }
    }
}
}

void seedPost(World& world, qint64 id, const QJsonValue& post) {
    const double hours = post["hoursAgo"].toDouble();
    const QStringList marks = wordsOf(post["marks"]), praisers = wordsOf(post["praisedBy"]);
    // The views are made up but stay the same from run to run: 3 praisers and 50 hours give 12 +
    // 111 + 50 = 173.
    world.insert("posts",
                 {{"id", id},
                  {"barId", world.number("SELECT id FROM bars WHERE name = ?", {post["bar"].toString()})},
                  {"userId", personCalled(post["by"].toString())},
                  {"title", post["title"].toString("")},
                  {"content", post["text"].toString("")},
                  {"pictures", scenePictures(post["pictures"], ',')},
                  {"isTop", marks.contains("top")},
                  {"isWonderful", marks.contains("best")},
                  {"isResolve", marks.contains("resolved")},
                  {"browseCount", 12 + praisers.size() * 37 + int(hours) % 300},
                  {"created", world.hoursAgo(hours)},
                  {"changed", world.hoursAgo(hours)}});
    // Needs the inserted row, from which seedVote reads the time of the post. If a post had a vote
    // and a book, the book would set the final type.
    if (post["vote"].isObject()) seedVote(world, id, post["vote"]);
    if (post["book"].isString()) seedSharedBook(world, id, post["book"].toString());
    for (const QString& name : praisers)
        addPraise(world, {TargetSource::Post, id}, personCalled(name));
    seedConversation(world, id, post["comments"].toArray(), hours);
}

// Ids are handed out in the order of the JSON, starting at Posts::rules, and the other constants
// in Posts.h rely on that. New posts belong at the end.
STANDIN_SEED(posts, users, books, bars) {
    qint64 id = Posts::rules;
    for (const QJsonValue post : topicJson("posts/posts.json").toArray())
        seedPost(world, id++, post);
}
}
