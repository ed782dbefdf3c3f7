#include "app/Home/SubHome/SectionModels.h"

#include "moc_SectionModels.cpp"
