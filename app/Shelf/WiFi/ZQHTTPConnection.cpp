/*
 * Handles one HTTP request of the import, from its first bytes to the answer. For an upload,
 * beginFile and writeFile store each file in a temporary folder, prepareAnswer looks into the
 * files, and finishUpload offers the acceptable ones to the app by notification. Failures on the
 * way are kept in isWritten and hasTooMany, and turned into a status when the answer is made.
 * Other requests get JSON, a page from the bundle or a book.
 */
#include "app/Shelf/WiFi/ZQHTTPConnection.h"

#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/DamagedFile.h"
#include "app/Shelf/Notifications.h"
#include "app/Shelf/WiFi/ZQHTTPActionHandler.h"
#include "platform/core/Bundle.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/core/Sandbox.h"

#include <QHostAddress>
#include <QJsonDocument>
#include <QUrl>

namespace {
// 200 << 20 is 209715200 bytes, or 200 MiB. writeFile gives up when no more than this is free.
constexpr qint64 spaceLeftToOthers = 200 << 20;
constexpr size_t mostFiles = 50; // our page sends one at a time; thousands at once would freeze the phone

WebServer::Answer complaint(int status, const QString& text) {
    return {status, "text/plain; charset=utf-8", text.toUtf8()};
}

// The type follows from what stands after the last dot: "/js/app.js" gives "js" and so
// text/javascript, and an unlisted ending gives text/plain. The path is joined to the folder as it
// is, so answer() must have turned away ".." before.
WebServer::Answer importPage(const QString& path) {
    const QString name = path == "/" ? "/index.html" : path;
    const QMap<QString, QByteArray> types{
        {"html", "text/html"}, {"css", "text/css"}, {"js", "text/javascript"}};
    return {.contentType = types.value(name.section('.', -1), "text/plain") + "; charset=utf-8",
            .file = Bundle::path() + "/WiFiImportWeb" + name};
}

// A name may lead here today though it belonged to another server yesterday, and take that one's pages along.
bool isAddress(const QByteArray& host) {
    // Parsing as a URL takes the port off the host, so an address passes with or without one,
    // while a domain name yields a null QHostAddress.
    const QUrl server("http://" + host);
    return server.host() == "localhost" || !QHostAddress(server.host()).isNull();
}

// Browsers write so what would end the name.
QString nameOfFile(const QString& asSent) {
    // Just these three sequences are turned back; any other percent sign belongs to the name. So
    // a%22b.txt becomes a"b.txt.
    const QString name = QString(asSent).replace("%22", "\"").replace("%0D", "\r").replace("%0A", "\n");
    // Some browsers send a whole path. With the backslashes turned, C:\books\a.txt is cut down to
    // a.txt.
    return ZQSandboxHelper::nameToKeep(QString(name).replace('\\', '/').section('/', -1));
}

// As for all files that come from elsewhere.
QString objectionTo(const QString& path) {
    // beginFile leaves the path empty when the name has no ending of a book.
    if (path.isEmpty()) return "只能传送 EPUB、PDF 和 TXT 格式的图书";
    if (CrashNote::isLeftFor(path)) return ""; // whoever opens it is asked first
    // The check wants a book's record, and the file has none yet. This passing one is marked as
    // imported and is not stored.
    const auto book = make<ZQEBook>();
    book->imported = 1;
    return objectionToFile(ZQKernel::kernelByLoadingDocumentPath(path).get(), *book);
}
}

QString ZQHTTPConnection::uploadFolder() { return Sandbox::caches() + "/Upload"; }

// QTemporaryDir doesn't create missing parents, so the upload folder must exist before the first
// ReceivedFile is made. Requests that are no accepted upload leave the shared size alone.
ZQHTTPConnection::ZQHTTPConnection(const WebServer::Request& request) : request(request) {
    if (!isUpload()) return;
    QDir().mkpath(uploadFolder());
    ZQHTTPActionHandler::sharedInstance().fileSize = request.contentLength;
}

// A browser lets any page that it shows send requests here. Only our own may learn or change anything.
bool ZQHTTPConnection::isRefused() const {
    // A request without an origin passes this test, as plain navigation sends none.
    const bool isForeign = !request.origin.isEmpty() && request.origin != "http://" + request.host;
    // Scripts of another site can't add the requested-with header without the browser asking this
    // server first. Pages and downloads do without it, since a link can't send it.
    const bool acts = request.method == "POST" || request.query.contains("action");
    return !isAddress(request.host) || isForeign || (acts && request.requestedWith.isEmpty());
}

// Whether the upload went well or broke off, the progress goes back to 0 for the next one.
// fileSize stays until then.
ZQHTTPConnection::~ZQHTTPConnection() {
    if (isUpload()) ZQHTTPActionHandler::sharedInstance().transferSize = 0;
}

void ZQHTTPConnection::didReceive(qint64 bytesOfBody) {
    // Stored and not added up: bytesOfBody is the total so far.
    if (isUpload()) ZQHTTPActionHandler::sharedInstance().transferSize = bytesOfBody;
}

// Closing the former file first matters for each early return below: writeFile skips whatever
// comes while no file is open, so the contents of an unwanted part are dropped.
void ZQHTTPConnection::beginFile(const QString& nameAsSent) {
    storeFile.close();
    const QString name = nameOfFile(nameAsSent);
    if (!isUpload() || name.isEmpty()) return;
    // Stays set once the 51st file begins, and finishUpload then refuses the whole upload.
    hasTooMany = hasTooMany || files.size() == mostFiles;
    if (hasTooMany) return;
    // The entry is made before the type is known, so that a file that is no book is still there to
    // be complained of.
    ReceivedFile& file = files.emplace_back();
    if (ZQImportBookManager::fileTypeWithPath(name) == ZQImportBookManager::NoBook) return;
    storeFile.setFileName(file.path = file.folder.filePath(name));
    // Once a write has failed, no later file is opened. Unbuffered, so that a full disk shows in
    // the result of write() and not at some later flush.
    isWritten = isWritten && file.folder.isValid() && storeFile.open(QFile::WriteOnly | QFile::Unbuffered);
    // Observers touch the screen, hence the main queue. The path is copied because this request
    // may be over by then.
    mainQueue(nullptr, [path = file.path] {
        NotificationCenter::shared().post(kWiFiTransferStartNotification, nullptr, {{"path", path}});
    });
}

// Nobody knows how long an upload will be. What can't be kept goes at once.
void ZQHTTPConnection::writeFile(QByteArrayView piece) {
    if (!isWritten || !storeFile.isOpen()) return;
    const qint64 free = ZQSandboxHelper::freeDiskSpace();
    // Negative free space means unknown, and writing goes on. A short write counts as a failure
    // too.
    isWritten =
        (free < 0 || free > spaceLeftToOthers) && storeFile.write(piece.data(), piece.size()) == piece.size();
    if (!isWritten) storeFile.remove();
}

// Opening a book can take time, so it is done here and the result kept in the objection, which
// finishUpload merely reads. It is skipped where an error will be the answer anyway.
void ZQHTTPConnection::prepareAnswer(bool isFormWhole) {
    storeFile.close();
    if (isRefused() || !isFormWhole || !isWritten || hasTooMany) return;
    for (ReceivedFile& file : files)
        file.objection = objectionTo(file.path);
}

// The order is part of the rules: refusal comes before anything is looked up or changed, ".." is
// turned away before importPage can use the path, and an action wins over the path.
WebServer::Answer ZQHTTPConnection::answer(bool isFormWhole) {
    if (isRefused()) return complaint(403, "请在浏览器中打开手机上显示的地址");
    if (isUpload()) return isFormWhole ? finishUpload() : complaint(400, "文件没有传完，请重试");
    if (request.method != "GET" && request.method != "HEAD") return {405};
    if (request.path.split('/').contains("..")) return {404};
    if (const auto json = ZQHTTPActionHandler::sharedInstance().answerTo(request.query))
        return {200, "application/json", QJsonDocument(*json).toJson(QJsonDocument::Compact)};
    if (!request.path.contains("download")) return importPage(request.path);
    // The part after the last slash names the book: "/download/a.epub" asks for "a.epub".
    const QString book = ZQHTTPActionHandler::pathOfImportedBook(request.path.section('/', -1));
    if (book.isEmpty()) return {404};
    return {.contentType = "application/octet-stream", .file = book};
}

WebServer::Answer ZQHTTPConnection::finishUpload() {
    if (hasTooMany) return complaint(413, QString("一次最多传送%1个文件").arg(mostFiles));
    if (files.empty()) return complaint(400, "没有收到文件，请换一个文件名重试");
    WebServer::Answer answer = isWritten ? importPage("/") : complaint(507, "手机无法保存这个文件");
    // Taking the list out of the member lets the temporary folders go when the loop ends, along
    // with files that nobody took.
    for (const ReceivedFile& file : std::exchange(files, {})) {
        // If one file couldn't be written, none of the upload is imported, and the 507 from above
        // stands.
        if (!isWritten) break;
        if (!file.objection.isEmpty()) {
            // Others in the same upload are still imported. A success doesn't reset the answer, so
            // the browser hears of the last file that failed.
            answer = complaint(415, file.objection);
            continue;
        }
        NotificationCenter::shared().post(kWiFiTransferSuccessNotification, nullptr, {{"path", file.path}});
        // post() has run the observers by now, and an import takes the file away. One that is
        // still here was not saved.
        if (QFile::exists(file.path)) answer = complaint(507, "手机无法保存这个文件");
    }
    return answer;
}
