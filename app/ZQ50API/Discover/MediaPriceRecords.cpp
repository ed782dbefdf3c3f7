#include "app/ZQ50API/Discover/MediaPriceRecords.h"

#include "moc_MediaPriceRecords.cpp"
