#pragma once

#include <QStringList>

class ZQChatTextModel;

// Which cell shows a row. Its class, its layout file and its reuse identifier have one name.
namespace ChatCells {
QStringList names();
QString nameFor(const ZQChatTextModel& row);
double heightFor(const ZQChatTextModel& row, const QString& preModelTime); // 0 for a kind that we don't know
}
