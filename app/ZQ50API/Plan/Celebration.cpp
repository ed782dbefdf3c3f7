#include "app/ZQ50API/Plan/Celebration.h"

#include "moc_Celebration.cpp"
