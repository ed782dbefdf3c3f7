#pragma once

#include <QDateTime>
#include <QString>

// How counts, sizes, prices and dates are written on screens.
namespace ZQ50Formater {
QString stringFromFileSize(quint64 bytes);         // "1.5 MB"
QString stringFromWordCount(quint64 count);        // "1.5 万字"
QString stringFromClickCount(quint64 count);       // "1.5 万次"
QString stringFromRoundingNumber(quint64 count);   // from 100000 on "12.3W", rounded
QString stringFromUnroundingNumber(quint64 count); // the same, cut off
QString stringForPrice(double price);              // "12.5": two decimals at most
QString yuanText(double yuan);                     // "￥12.50"
QString yuanOrFreeText(double yuan);               // "免费" for nothing
// Milliseconds since 1970, as the servers count.
QString stringFromInterval(double milliseconds, const QString& pattern = "yyyy-M-d");

QString dateStringWithDate(const QDateTime& date);              // "今天09:05", "03-05", "2015-03-05"
QString dateTimeStringWithDate(const QDateTime& date);          // "03-05 09:05:30"
QString dateTimeStringNoSecondsWithDate(const QDateTime& date); // "03-05 09:05"
}
