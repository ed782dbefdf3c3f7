#pragma once

#include "app/Shared/Feed/CommunityPushHandler.h"
#include "app/UserCenter/Theirs/OtherUserCenterCell.h"
#include "app/ZQ50UI/Table/CellEvent.h"

// What a tap in the row of a post, an article or a channel does. Other rows are ignored.
inline void handlePublicationEvent(const CellEvent& event, CommunityPushHandler& handler) {
    const auto* cell = qobject_cast<OtherUserCenterCell*>(event.cell.get());
    if (!cell) return;
    if (event.number == OtherUserCenterCell::Source)
        handler.pushToSourceDetailWithModel(cell->model());
    else if (event.number == OtherUserCenterCell::Praise)
        handler.handlePraiseEventWithModel(cell->model());
    else
        handler.pushToDetailWithModel(cell->model());
}
