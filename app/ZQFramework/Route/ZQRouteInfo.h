#pragma once

#include "platform/core/Object.h"

// What is known of an item that is to be opened by its kind: see ZQRoute::pushToView.
class ZQRouteInfo : public Object {
    Q_OBJECT
    FIELD(QString, channelID)
    FIELD(QString, digestID)      // of an article or a post
    FIELD(QVariant, targetSource) // the article's kind, a number
    FIELD(QString, bookListID)
    FIELD(QString, saleOrProductID)
    FIELD(QString, mediaID)
    FIELD(qint64, bookType)
    FIELD(QString, pageTitle)
    FIELD(QString, pageURL)
    FIELD(QString, mediaPacketId)
    FIELD(QString, barID)
    // Of shared items.
    FIELD(QString, targetBarID) // the bar that it is shared to
    FIELD(QString, noteRealize) // the text of a note
    FIELD(quint64, isCreatByShare)
    FIELD(QString, sendBookSyncInfo)
    FIELD(qint64, sendBooksCount)
    FIELD(QString, sourceName)
    FIELD(QString, summary)
    // Of reading plans and trainings.
    FIELD(QString, planId)
    FIELD(QString, bookName)
    FIELD(qint64, readCompleteProgress)
    FIELD(qint64, rankIndex)
    FIELD(QString, trainingId)
    FIELD(QString, processId)
public:
    static Ref<ZQRouteInfo> routeWithChannelID(const QString& channelID, const QString& digestID,
                                               const QVariant& targetSource, const QString& bookListID,
                                               const QString& saleID, const QString& mediaID, qint64 bookType,
                                               const QString& pageTitle, const QString& pageURL,
                                               const QString& barID);
};
