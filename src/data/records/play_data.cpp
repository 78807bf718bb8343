#include "data/records/play_data.h"

// The field table is compiled only here, as the header explains.
template const FieldTable& FieldsOf<nPlayData>();
