/*
 * Registers the strip's class and turns a time in milliseconds into the date text of a row.
 */
#include "app/UserCenter/Lists/ZQFromView.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQFromView)

QString listedDateText(quint64 millisecondsSince1970) {
    // The integer division drops the fraction: 1500 becomes second 1.
    return ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(millisecondsSince1970 / 1000));
}

#include "moc_ZQFromView.cpp"
