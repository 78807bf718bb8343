#include "data/records/system_data.h"

template const FieldTable& FieldsOf<nSystemData>();
