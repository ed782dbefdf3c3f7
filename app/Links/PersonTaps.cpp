/*
 * Lets a view take taps only for a non-empty id of somebody else.
 */
#include "app/Links/PersonTaps.h"

#include "app/Common/UserInfo.h"
#include "platform/ui/UIView.h"

void setLeadsToPerson(UIView& view, const QString& pubId) {
    view.setUserInteractionEnabled(!pubId.isEmpty() && !UserInfo::isMe(pubId));
}
