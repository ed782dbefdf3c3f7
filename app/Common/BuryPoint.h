#pragma once

#include "platform/core/Object.h"

// The codes that screens set below; their texts, which the server gets, stand in the .cpp.
namespace BuryPoint {
namespace Way {
enum : quint64 { Push = 1, Search = 8, Discover, UserCenter, Sharing, HomePage, Suggestion = 15 };
}
namespace ShowType {
enum : quint64 { Bar = 3, Channel, Chat, Gift, Collection, Article, Note = 11, EbookSearch = 15 };
enum : quint64 { AlsoBought = 17, AlsoBoughtInReader, AlsoViewedInChannel, EbookCart = 22 };
}
namespace TradeType {
enum : quint64 { Cart = 3, Read };
}
}

// How the user came to what is bought or put into a cart: the requests for that carry it to the server.
// Screens set it as the user moves about.
class BuryPointModelWrap : public Object {
    Q_OBJECT
    Q_PROPERTY(quint64 way READ way WRITE setWay)
    Q_PROPERTY(QString wayWrap READ wayWrap WRITE setWayWrap)
    Q_PROPERTY(quint64 showType READ showType WRITE setShowType)
    Q_PROPERTY(QString showTypeWrap READ showTypeWrap WRITE setShowTypeWrap)
    FIELD(QString, showTypeID)
    FIELD(quint64, tradeType) // a BuryPoint::TradeType
    FIELD(qint64, rowNum)
    FIELD(QString, referer) // where buying a membership began
public:
    // Another way into the store starts the record anew.
    quint64 way() const { return way_; }
    void setWay(quint64 way);
    quint64 showType() const { return showType_; }
    void setShowType(quint64 type);
    // The same as texts, which web pages give. An empty one changes nothing.
    QString wayWrap() const { return wayWrap_; }
    void setWayWrap(const QString& way);
    QString showTypeWrap() const { return showTypeWrap_; }
    void setShowTypeWrap(const QString& type);

    void reset(); // all but rowNum and referer

    QVariantMap buryPointDict() const; // as requests carry it: five texts

private:
    quint64 way_ = 0;
    quint64 showType_ = 0;
    QString wayWrap_;
    QString showTypeWrap_;
};

namespace BuryPoint {
BuryPointModelWrap& modelWrap(); // the one of this run
void reset();
}
