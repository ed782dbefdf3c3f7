#pragma once

#include <QVariantMap>

// What the seller pushes, as it arrives. One that was tapped opens its screen; one that finds the application
// in front fetches the letter box.
void entryPushWithUserInfo(const QVariantMap& payload);
