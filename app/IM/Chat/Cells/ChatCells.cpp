/*
 * Finds, by the type of a chat row, the cell that shows it and the function that measures it. One
 * table feeds the list of names, the choice of a cell and the height, so a further kind of row
 * needs just one more line there, with the name under which its class is registered.
 */
#include "app/IM/Chat/Cells/ChatCells.h"

#include "app/IM/Chat/Cells/GiftCells.h"
#include "app/IM/Chat/Cells/ZQChatShareTableViewCell.h"
#include "app/IM/Chat/Cells/ZQChatTableViewCell.h"

namespace {
struct ChatCellKind {
    const char* type;
    const char* name;
    double (*height)(const ZQChatTextModel&, const QString&);
};

constexpr ChatCellKind chatCellKinds[]{
    {"Text", "ZQChatTableViewCell", ZQChatTableViewCell::cellHeightForModel},
    {"Share", "ZQChatShareTableViewCell", ZQChatShareTableViewCell::cellHeightForModel},
    {"Book", "ZQSendBookCellRight", ZQSendBookCellRight::cellHeightForModel},
    {"Notify", "ZQReceiveBookCell", ZQReceiveBookCell::cellHeightForModel},
};
}

QStringList ChatCells::names() {
    QStringList all;
    for (const ChatCellKind& kind : chatCellKinds)
        all << kind.name;
    return all;
}

QString ChatCells::nameFor(const ZQChatTextModel& row) {
    for (const ChatCellKind& kind : chatCellKinds)
        if (row.type == kind.type) return kind.name;
    // A type that isn't in the table gets the first entry, the text cell, so that entry must stay
    // in front. heightFor doesn't fall back like this and gives 0.
    return chatCellKinds[0].name;
}

double ChatCells::heightFor(const ZQChatTextModel& row, const QString& preModelTime) {
    for (const ChatCellKind& kind : chatCellKinds)
        if (row.type == kind.type) return kind.height(row, preModelTime);
    return 0;
}
