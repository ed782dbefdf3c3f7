#pragma once

#include "app/ZQFramework/Network/ZQModel.h"

// A vote as the user composes it. Its JSON form is what is published. A sensitiveWord holds the words that
// the server refused last, parted by ";".

class BaseVoteOptionModel : public ZQModel {
    Q_OBJECT
    Q_CLASSINFO("sensitiveWord", "-")
    OBSERVED(QString, sensitiveWord, setSensitiveWord)
    JSON_FIELD(QString, articleItemsId, "?")
    JSON_FIELD(QString, itemDesc, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, imageUrl, "?")
};

class ImageVoteOptionModel : public BaseVoteOptionModel {
    Q_OBJECT
};

class VotePostModel : public ZQModel {
    Q_OBJECT
    Q_PROPERTY(qint64 maxSelectionCount READ maxSelectionCount)
    Q_PROPERTY(qint64 validateMilliSeconds READ validateMilliSeconds)
    Q_CLASSINFO("validateDays", "-")
    OBSERVED(qint64, validateDays, setValidateDays)
    Q_CLASSINFO("sensitiveWord", "-")
    OBSERVED(QString, sensitiveWord, setSensitiveWord)
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, content, "?")
    JSON_FIELD(qint64, isAnonymous, "?")
    JSON_FIELD(QList<Ref<BaseVoteOptionModel>>, items, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(qint64, type, "?") // BarPostListModel::ImageVote or WordVote
    JSON_FIELD(bool, isMutableSelection, "-")
public:
    qint64 maxSelectionCount() const { return isMutableSelection ? items.size() : 1; }
    qint64 validateMilliSeconds() const { return validateDays() * 86'400'000; }

    ModelClass modelClassForElementDictionary(const QVariantMap& option) const override;
};
