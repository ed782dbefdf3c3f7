/*
 * Points the kernel and the engine at the files in the app's bundle and unpacks an archive of
 * resources into the library folder. The unpacking goes to a temporary folder first and is then
 * renamed into place, so the destination's existence is proof enough that an earlier run was
 * complete.
 */
#include "app/Reader/Kernel/ZQKernelResourcesHandler.h"

#include "app/Reader/Kernel/ZQKernel.h"
#include "engine/entry/Application.h"
#include "engine/files/FileContent.h"
#include "engine/files/ZLZipCatalog.h"
#include "platform/core/Bundle.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

bool unpack(const QString& archive, const QString& folder) {
    const auto catalog = engine::ZLZipCatalog::forArchive(archive.toStdString());
    if (!catalog) return false;
    for (const std::string& name : catalog->names()) {
        // Cleaned before the test below, so that "a/../../b" becomes "../b" and is refused. One
        // such name fails the whole archive.
        const QString path = QDir::cleanPath(QString::fromStdString(name));
        if (name.ends_with('/')) continue;
        if (path.startsWith("..") || QDir::isAbsolutePath(path)) return false;
        const auto content = engine::readFileContent(archive.toStdString() + ':' + name);
        if (!content || !Files::writeAtomically(folder + '/' + path,
                                                QByteArray::fromStdString(std::string(content.bytes()))))
            return false;
    }
    return true;
}

}

void ZQKernelResourcesHandler::handleKernelResources() {
    ZQKernel::setCSSFilePath(Bundle::path() + "/style.css");
    ZQKernel::setHyphenResourcePath(Bundle::path() + "/hyphenation");
    engine::Application::getInstance().setResourceFolder(Bundle::path().toStdString());
    install(Bundle::pathForResource("kern-res.zip"), "resources");
}

bool ZQKernelResourcesHandler::install(const QString& archive, const QString& folder) {
    const QString destination = Sandbox::library() + '/' + folder;
    if (archive.isEmpty() || QDir(destination).exists()) return true;
    // It lies in the library too, so the rename stays within one volume. The archive must hold a
    // top folder named like the destination, as only that is moved; the rest goes when aside is
    // destroyed.
    const QTemporaryDir aside(Sandbox::library() + "/unpacking-XXXXXX");
    if (!unpack(archive, aside.path()) || !QDir().rename(aside.filePath(folder), destination)) {
        LogError("%1 is not unpacked", archive);
        return false;
    }
    return Files::setExcludedFromBackup(destination, true);
}
