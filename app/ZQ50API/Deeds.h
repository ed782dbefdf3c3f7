#pragma once

#include "platform/core/Context.h"
#include "platform/core/Subscription.h"

// What can be collected. A book goes by its media id, or else by its sale id.
namespace StoreUpType {
inline const QString media = "media";
inline const QString post = "post";
inline const QString article = "article";
}

// What people do to a post, an article or a book. All that show the same thing share one record of it, so
// what is done on one page shows in every row and page that is open. It lives as long as one of them; each
// answer of the server that tells of the thing brings it up to date. Main thread only.
class Deeds : public Object {
    Q_OBJECT
    OBSERVED(bool, isPraise, setIsPraise) // by the user
    OBSERVED(qint64, praiseCount, setPraiseCount)
    OBSERVED(qint64, commentCount, setCommentCount)
    OBSERVED(qint64, readCount, setReadCount)
    OBSERVED(bool, isStoreUp, setIsStoreUp) // the user has collected it
    OBSERVED(bool, isTop, setIsTop)
    OBSERVED(bool, isWonderful, setIsWonderful)
public:
    // Things of different types may have equal ids.
    static Ref<Deeds> of(const QString& type, const QString& id);

    explicit Deeds(const QString& type = {}, const QString& id = {});
    ~Deeds() override;

    const QString type; // a StoreUpType
    const QString id;   // empty for a record of nothing that the server knows

    // Shows them at once and after every change, until it is cancelled or the view goes.
    Subscription follow(const Context& view, const std::function<void(const Deeds& now)>& show);
    Q_SIGNAL void changed();

    // What the answer doesn't name stays as it is. The counts have many names.
    void take(const QVariantMap& answer, const QString& praiseCountKey, const QString& commentCountKey);
    bool isKnown() const { return known; }                   // an answer has told of them
    qint64 toldCommentCount() const { return toldComments; } // by the last answer, without changes made since

    // The user has voted for these options of a post; all records of it count them.
    Q_SIGNAL void voted(const QStringList& options);
    void countVotesIn(Object& record);

    // The lists drop it: see onDeletion.
    void announceDeletion();

private:
    bool known = false;
    qint64 toldComments = 0;
};

// With the Deeds of what has been deleted as its object.
inline const QString DeletionNotification = "DeletionNotification";

// In a record of a post or an article, after its id: the record of its deeds, which the answer brings along.
#define DEEDS(type, id, praiseCountKey, commentCountKey)                                                     \
    Q_CLASSINFO("deeds", "@self")                                                                            \
    Q_PROPERTY(QVariant deeds READ deedsValue WRITE takeDeeds)                                               \
public:                                                                                                      \
    Ref<Deeds> deeds = make<Deeds>();                                                                        \
    QVariant deedsValue() const { return QVariant::fromValue(deeds); }                                       \
    void takeDeeds(const QVariant& answer) {                                                                 \
        deeds = Deeds::of(type, id);                                                                         \
        deeds->take(answer.toMap(), praiseCountKey, commentCountKey);                                        \
        deeds->countVotesIn(*this);                                                                          \
    }
