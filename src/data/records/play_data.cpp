#include "data/records/play_data.h"

template const FieldTable& FieldsOf<nPlayData>();
