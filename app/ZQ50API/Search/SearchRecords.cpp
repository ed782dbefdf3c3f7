#include "app/ZQ50API/Search/SearchRecords.h"

#include "moc_SearchRecords.cpp"
