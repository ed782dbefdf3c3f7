/*
 * Points the kernels and the engine at resources in the bundle, then unpacks one bundled archive
 * into the library folder. The unpacked folder itself marks the work as done, so later starts find
 * it and skip the step.
 */
#include "app/Services/OpenBooks/Kernel/ZQKernelResourcesHandler.h"

#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "engine/entry/Application.h"
#include "platform/core/Bundle.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

#include <QDir>
#include <QTemporaryDir>

void ZQKernelResourcesHandler::handleKernelResources() {
    ZQKernel::setCSSFilePath(Bundle::path() + "/style.css");
    ZQKernel::setHyphenResourcePath(Bundle::path() + "/Hyphen");
    engine::Application::getInstance().setResourceFolder(Bundle::path().toStdString());
    install(Bundle::pathForResource("kern-res.zip"), "resources");
}

bool ZQKernelResourcesHandler::install(const QString& archive, const QString& folder) {
    const QString destination = Sandbox::library() + '/' + folder;
    if (archive.isEmpty() || QDir(destination).exists()) return true;
    // Inside the library, so that the rename below stays on one volume and the folder appears
    // whole; leftovers go when this object does.
    const QTemporaryDir aside(Sandbox::library() + "/unpacking-XXXXXX");
    if (!unpackArchive(archive, aside.path()) || !QDir().rename(aside.filePath(folder), destination)) {
        LogError("%1 is not unpacked", archive);
        return false;
    }
    Files::setExcludedFromBackup(destination, true);
    return true;
}
