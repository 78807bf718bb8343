#pragma once

#include <string>
#include <string_view>

#include "engine/skeleton/skeleton_model.h"

// Reads FOLDER/KEY.xml and the figures on which it is based. On failure `error` names file and cause.
bool ReadSkeleton(const std::string& folder, std::string_view key, SkeletonData::Data& out,
                  std::string& error);
