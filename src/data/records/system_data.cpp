#include "data/records/system_data.h"

// The field table is compiled only here, as the header explains.
template const FieldTable& FieldsOf<nSystemData>();
