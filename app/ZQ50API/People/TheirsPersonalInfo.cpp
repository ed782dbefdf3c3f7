#include "app/ZQ50API/People/TheirsPersonalInfo.h"

#include "moc_TheirsPersonalInfo.cpp"
