/*
 * Keeps the pictures of a vote's options in step with their files and uploads them. The store
 * holds the files in its own order, while entries follows the places of the options; a picture
 * enters the store first and is then put at its place. Uploading takes the due pictures from the
 * store and hands the addresses back through entries.
 */
#include "app/BookBar/Vote/Create/SaveImageBusiness.h"

#include "app/ZQFramework/Category/UIImage/Process.h"

#include <QFileInfo>

namespace {
QString nameOf(const SaveImageModel& picture) { return QFileInfo(picture.localFileUrl()).fileName(); }
}

Ref<SaveImageModel> SaveImageBusiness::putIntoImage(const UIImage& image, qsizetype index) {
    return store.add(fixOrientation(image)) ? putLastInto(index) : nullptr;
}

Ref<SaveImageModel> SaveImageBusiness::adopt(const Ref<SaveImageModel>& kept, qsizetype index) {
    store.adopt({kept});
    return store.pictures().contains(kept) ? putLastInto(index) : nullptr;
}

Ref<SaveImageModel> SaveImageBusiness::putLastInto(qsizetype index) {
    const Ref<SaveImageModel> entry = store.pictures().last();
    // Without an address until an upload gives it one.
    entry->originUrl.clear();
    // Places without a picture are filled with empty entries: with none yet, index 2 makes three,
    // and the last is replaced below.
    while (entries.size() <= index)
        entries << make<SaveImageModel>();
    // The picture that stood here loses its file. An empty entry isn't in the store, so nothing is
    // removed for it.
    removeFileOf(std::exchange(entries[index], entry));
    return entry;
}

void SaveImageBusiness::removeImageAtIndex(qsizetype index) {
    // An option that never had a picture may lie beyond the end of the list.
    if (index < entries.size()) removeFileOf(entries.takeAt(index));
}

void SaveImageBusiness::forget() {
    store = {};
    entries.clear();
}

void SaveImageBusiness::removeFileOf(const Ref<SaveImageModel>& entry) {
    if (const qsizetype place = store.pictures().indexOf(entry); place >= 0) store.remove(int(place));
}

AsyncTask<> SaveImageBusiness::uploadImages() {
    const QVariantMap files = store.files();
    QVariantMap due;
    for (const Ref<SaveImageModel>& entry : store.pictures()) {
        if (entry->uploadStatus != SaveImageModel::NotUploaded) continue;
        // Marked before the request, so that another call doesn't take the same picture again.
        entry->uploadStatus = SaveImageModel::Uploading;
        due[nameOf(*entry)] = files[nameOf(*entry)];
    }
    return uploadImageBusiness->addressesOf(due).continueWith(
        this, [this, names = due.keys()](const AsyncTask<QStringList>& ended) {
            for (const Ref<SaveImageModel>& entry : std::as_const(entries)) {
                if (entry->uploadStatus != SaveImageModel::Uploading) continue;
                entry->originUrl = ended.result().value(names.indexOf(nameOf(*entry)));
                // A missing address comes out of value() as an empty string, which makes the
                // picture due again at the next call.
                entry->uploadStatus =
                    entry->originUrl.isEmpty() ? SaveImageModel::NotUploaded : SaveImageModel::Uploaded;
            }
            return ended.withoutValue();
        });
}

#include "moc_SaveImageBusiness.cpp"
