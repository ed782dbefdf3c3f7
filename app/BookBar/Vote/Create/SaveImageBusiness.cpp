#include "app/BookBar/Vote/Create/SaveImageBusiness.h"

#include "app/ZQFramework/Category/UIImage/Process.h"

#include <QFileInfo>

Ref<SaveImageModel> SaveImageBusiness::putIntoImage(const UIImage& image, qsizetype index) {
    if (!store.add(fixOrientation(image))) return nullptr;
    const Ref<SaveImageModel> entry = store.pictures().last();
    entry->originUrl.clear();
    while (entries.size() <= index)
        entries << make<SaveImageModel>();
    removeFileOf(std::exchange(entries[index], entry));
    return entry;
}

void SaveImageBusiness::removeImageAtIndex(qsizetype index) {
    if (index < entries.size()) removeFileOf(entries.takeAt(index));
}

void SaveImageBusiness::removeFileOf(const Ref<SaveImageModel>& entry) {
    if (const qsizetype place = store.pictures().indexOf(entry); place >= 0) store.remove(int(place));
}

AsyncTask<> SaveImageBusiness::uploadImages() {
    const QVariantMap files = store.files();
    QVariantMap due;
    for (const Ref<SaveImageModel>& entry : store.pictures()) {
        if (entry->uploadStatus != SaveImageModel::NotUploaded) continue;
        entry->uploadStatus = SaveImageModel::Uploading;
        const QString name = QFileInfo(entry->localFileUrl()).fileName();
        due[name] = files[name];
    }
    if (due.isEmpty()) return AsyncTask<>::withValue({});
    const auto upload = uploadImageBusiness->upLoadMutableImageData(due);
    return upload.continueWith(this, [this](const AsyncTask<BarUpLoadImageBusiness::Records>& ended) {
        takeAddresses(ended.succeeded() ? ended.result() : BarUpLoadImageBusiness::Records());
        return ended.withoutValue();
    });
}

void SaveImageBusiness::takeAddresses(BarUpLoadImageBusiness::Records records) {
    for (const Ref<SaveImageModel>& entry : std::as_const(entries)) {
        if (entry->uploadStatus != SaveImageModel::Uploading) continue;
        const QString stem = QFileInfo(entry->localFileUrl()).completeBaseName();
        const auto record =
            std::ranges::find_if(records, [&](const auto& each) { return each->fieldName.contains(stem); });
        if (record == records.end()) {
            entry->uploadStatus = SaveImageModel::NotUploaded;
            continue;
        }
        entry->uploadStatus = SaveImageModel::Uploaded;
        entry->originUrl = (*record)->path;
        records.erase(record);
    }
}

#include "moc_SaveImageBusiness.cpp"
