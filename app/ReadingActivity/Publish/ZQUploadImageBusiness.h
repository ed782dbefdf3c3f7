#pragma once

#include "app/Services/Posting/BarUpLoadImageBusiness.h"

// Uploads the pictures of a ZQAddPicView, and tells the user of a failure.
class ZQUploadImageBusiness : public BarUpLoadImageBusiness {
public:
    // Their addresses, joined by ","; no pictures need no request.
    AsyncTask<QString> uploadImageData(const QVariantMap& files) {
        return addressesOf(files).then(nullptr, [](const QStringList& all) { return all.join(','); });
    }
};
