#pragma once

#include "platform/ui/UIImage.h"

class UIView;

// The badge of a bar master, by the level from 1 to 5; no image for any other.
UIImage barManagerBadge(qint64 level);

// A bubble above a view, until the next touch anywhere, which does nothing else.
void showPopTip(UIView* anchor, const QString& text);
void showPopTipWithLevel(UIView* badge, qint64 level); // the level's title; nothing for another level
void hidePopTip();
