#include "app/ZQ50API/Bar/BarNotification.h"

#include "moc_BarNotification.cpp"
