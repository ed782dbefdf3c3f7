#pragma once

#include <QVariantMap>

// The advert that is shown at the start. It is fetched during one run, for the next ones.
namespace LaunchInfoBusiness {
void fetchAndSaveLaunchInfo();
void loadLaunchView(); // shows the stored one while it is valid

QVariantMap storedInfo(); // the fields of a ZQLaunchInfoModel; empty without an advert
QString imageFile();
}
