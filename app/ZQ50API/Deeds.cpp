/*
 * Keeps one shared Deeds for each type and id in use. A record gets it through Deeds::of, then
 * feeds it the server's answer through take; setters that change a value lead to the changed
 * signal, which runs the views that follow it. The table holds plain pointers, so it keeps nothing
 * alive, and the destructor must remove the entry.
 */
#include "app/ZQ50API/Deeds.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"

namespace {
using DeedsKey = std::pair<QString, QString>;

// Those that somebody shows, also while the application ends.
QHash<DeedsKey, Deeds*>& shownDeeds() {
    // Never deleted, so that a Deeds destroyed during shutdown still finds the table.
    static auto* shown = new QHash<DeedsKey, Deeds*>;
    return *shown;
}
}

Ref<Deeds> Deeds::of(const QString& type, const QString& id) {
    // Such things can't be told apart, so each gets a record of its own, outside the table. Its id
    // stays empty, which tells the destructor to leave the table alone.
    if (id.isEmpty() || id == "0") return make<Deeds>(type);
    if (Deeds* shown = shownDeeds().value({type, id})) return shown;
    const auto deeds = make<Deeds>(type, id);
    shownDeeds()[{type, id}] = deeds.get();
    return deeds;
}

Deeds::Deeds(const QString& type, const QString& id) : type(type), id(id) {
    for (const auto change : {&Deeds::isPraiseChanged, &Deeds::praiseCountChanged,
                              &Deeds::commentCountChanged, &Deeds::readCountChanged, &Deeds::isStoreUpChanged,
                              &Deeds::isTopChanged, &Deeds::isWonderfulChanged})
        connect(this, change, this, &Deeds::changed);
}

Deeds::~Deeds() {
    if (!id.isEmpty()) shownDeeds().remove({type, id});
}

Subscription Deeds::follow(const Context& view, const std::function<void(const Deeds&)>& show) {
    show(*this);
    const auto link = connect(this, &Deeds::changed, view.object(), [this, show] { show(*this); });
    return Subscription([link] { disconnect(link); });
}

void Deeds::take(const QVariantMap& answer, const QString& praiseCountKey, const QString& commentCountKey) {
    known = true;
    const auto count = [&](const QString& key, qint64 now, auto set) {
        // A count that is missing or null is skipped, and an equal one is not set again.
        if (const QVariant told = answer.value(key); !told.isNull() && told.toLongLong() != now)
            (this->*set)(told.toLongLong());
    };
    const auto mark = [&](const QString& key, bool now, auto set) {
        if (const QVariant told = answer.value(key); !told.isNull() && truthOf(told) != now)
            (this->*set)(truthOf(told));
    };
    count(praiseCountKey, praiseCount(), &Deeds::setPraiseCount);
    count(commentCountKey, commentCount(), &Deeds::setCommentCount);
    // Local changes don't touch this: told 12, then one comment added, commentCount is 13 and this
    // stays 12.
    toldComments = answer.value(commentCountKey, toldComments).toLongLong();
    for (const char* key : {"reviewCnt", "clickCnt", "browseCount"}) // in a column, of an article, of a post
        if (key != commentCountKey) count(key, readCount(), &Deeds::setReadCount);
    mark("isPraise", isPraise(), &Deeds::setIsPraise);
    mark("isStoreUp", isStoreUp(), &Deeds::setIsStoreUp);
    mark("alreayMark", isStoreUp(), &Deeds::setIsStoreUp); // an article's name for it
    mark("isTop", isTop(), &Deeds::setIsTop);
    mark("isWonderful", isWonderful(), &Deeds::setIsWonderful);
}

void Deeds::countVotesIn(Object& record) {
    if (!hasProperty(record, "voteInfo")) return;
    connect(this, &Deeds::voted, &record, [&record](const QStringList& options) {
        // Looked up at each vote, so a voteInfo that is filled in or replaced later is the one
        // that counts.
        if (const auto vote = refIn<VoteItemListInfo>(record.property("voteInfo"))) vote->count(options);
    });
}

void Deeds::announceDeletion() { NotificationCenter::shared().post(DeletionNotification, this); }

#include "moc_Deeds.cpp"
