#pragma once

#include "app/ZQ50API/Wallet/Account.h"
#include "platform/core/Command.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The text with the parts between two marks in red. Without a first mark a part begins with the text, without
// a second one it ends with it.
NSAttributedString withRedParts(const QString& text, const QList<std::pair<QString, QString>>& between);

// One option. A tap executes the command with (product).
class RechargeCell : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, infoLabel)
    FIELD(Ref<UILabel>, priceLabel)
    FIELD(Ref<Command>, command)
public:
    void setModel(const ActivityInfos& option);
    Q_SLOT void charge();

private:
    QString productId;
};

// The book that is about to be bought.
class BookInfoView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, priceLabel)
public:
    void setModel(const QVariant& book, qint64 price);
};

// Several of them.
class BooksInfoView : public UIView {
    Q_OBJECT
    FIELD(QList<Ref<UIImageView>>, coverViews)
    FIELD(Ref<UILabel>, dotLabel)
    FIELD(Ref<UILabel>, totalLabel)
public:
    void setModel(const QVariantList& books);
};
