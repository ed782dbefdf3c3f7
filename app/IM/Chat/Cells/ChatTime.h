#pragma once

#include <QDateTime>

namespace ChatTime {
// What stands above a row, from its time and that of the row before; empty when it follows closely.
QString convertTime(const QString& time, const QString& lastTime, const QDate& today = QDate::currentDate());
}
