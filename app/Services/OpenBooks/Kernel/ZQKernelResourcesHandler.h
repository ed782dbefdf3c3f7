#pragma once

#include <QString>

// Gives the kernels what the application brings along for them: the style sheet, hyphenation, fonts.
namespace ZQKernelResourcesHandler {
void handleKernelResources(); // once, when the application starts

// Unpacks an archive that holds one folder of this name into the library folder, unless the folder is there.
// It appears when it is complete.
bool install(const QString& archive, const QString& folder);
}
