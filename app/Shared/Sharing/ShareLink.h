#pragma once

#include <QString>

class ShareInfo;

namespace ShareLink {
// Writes the link into urlResource. Passages and pictures have none.
void composeURL(ShareInfo& info);
QString applicationPage(); // where one gets the application
}
