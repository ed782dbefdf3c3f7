#pragma once

#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Sandbox.h"

// Where files lie in a layout of the sandbox. Version 0 kept them among the user's documents; all others are
// the layout of ZQSandbox.
namespace ZQSandboxVersion {
inline QString zqCorporationBooksDirectoryPath(int version) {
    return version == 0 ? Sandbox::documents() : ZQSandbox::zqCorporationBooksDirectory();
}
inline QString dataBaseDirectoryPath(int version) {
    return version == 0 ? Sandbox::documents() : ZQSandbox::databaseDirectory();
}
inline QString cssDirectoryPath(int version) {
    return version == 0 ? Sandbox::documents() + "/CssFolder" : ZQSandbox::cssFilesDirectory();
}
inline QString outsideImportTxtFilesDirectoryPath(int version) {
    return version == 0 ? "" : ZQSandbox::importedTxtBooksDirectory();
}
}
