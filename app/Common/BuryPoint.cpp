/*
 * Keeps one shared record of the user's way to a purchase and turns it into the texts of a
 * request. Way and show type can each be given as a code or as a text, and a code with a text in
 * its table wins over the given one. A new way empties most of the record, so screens must set the
 * way first and the show type, its id and the trade type after it.
 */
#include "app/Common/BuryPoint.h"

namespace {
using Texts = QStringList; // by code; 0 stands for none

// The position is the code: 8 gives "search". Inserting a text in the middle would shift the codes
// after it.
const Texts ways{"",         "push",      "recommendPage", "publish",  "original",   "childrenBook",
                 "bookList", "category",  "search",        "discover", "userCenter", "sharing",
                 "homePage", "recommend", "boot",          "tuijian",  "readPlan",   "planActivity"};
const Texts showTypes{"",         "column",       "specialTopic", "bookbar",
                      "channel",  "IM",           "give",         "keep",
                      "article",  "category",     "bookList",     "note",
                      "order",    "history",      "guessulike",   "ebookSearch",
                      "alsoview", "alsobuy",      "alsobuyread",  "alsoviewchannel",
                      "readPlan", "planActivity", "ebookcart"};
const Texts tradeTypes{"", "bookStore", "item", "cart", "read", "readPlan"};

// Code 0 and codes past the end of the table yield the other text, and a null one becomes an empty
// one.
QString textOf(quint64 code, const Texts& texts, const QString& otherwise = "") {
    const QString text = code < quint64(texts.size()) ? texts[code] : QString();
    return !text.isEmpty() ? text : otherwise.isEmpty() ? "" : otherwise;
}
}

void BuryPointModelWrap::setWay(quint64 way) {
    if (way == way_) return;
    // Setting 0 only takes the code away: the show type and the text of the way stay.
    if (way != 0) reset();
    way_ = way;
}

void BuryPointModelWrap::setWayWrap(const QString& way) {
    if (way.isEmpty()) return;
    reset();
    wayWrap_ = way;
}

void BuryPointModelWrap::setShowType(quint64 type) {
    if (type == showType_) return;
    showType_ = type;
    // A text left from before would otherwise show through when the new code has none.
    showTypeWrap_.clear();
}

void BuryPointModelWrap::setShowTypeWrap(const QString& type) {
    if (type.isEmpty()) return;
    showTypeWrap_ = type;
    // The code has to go, or its text would hide this one.
    showType_ = 0;
}

void BuryPointModelWrap::reset() {
    way_ = showType_ = tradeType = 0;
    wayWrap_.clear();
    showTypeWrap_.clear();
    showTypeID = "";
}

QVariantMap BuryPointModelWrap::buryPointDict() const {
    return {{"way", textOf(way_, ways, wayWrap_)},
            {"showType", textOf(showType_, showTypes, showTypeWrap_)},
            {"showTypeId", showTypeID.isNull() ? "" : showTypeID},
            {"tradeType", textOf(tradeType, tradeTypes)},
            {"rowNum", QString::number(rowNum)}};
}

BuryPointModelWrap& BuryPoint::modelWrap() {
    static const Ref<BuryPointModelWrap> shared = make<BuryPointModelWrap>();
    return *shared;
}

void BuryPoint::reset() { modelWrap().reset(); }

#include "moc_BuryPoint.cpp"
