#pragma once

#include <QString>

class UIView;

// Of somebody's picture or name that opens his page: on the user's own, who has none, taps go to what lies
// below.
void setLeadsToPerson(UIView& view, const QString& pubId);
