/*
 * Turns spans and dates into short texts for display.
 */
#pragma once

#include <QDateTime>
#include <QString>

namespace ZQ50Formater {
QString stringFromGapTime(double seconds);            // "5分钟前"
QString channelStringFromDate(const QDateTime& date); // "Today", "03-05"
}
