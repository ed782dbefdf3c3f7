#pragma once

class ShareInfo;

namespace ShareLink {
// Writes the link into urlResource. Passages and pictures have none.
void composeURL(ShareInfo& info);
}
