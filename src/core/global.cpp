/*
 * Joins the constants of the version into texts, and passes the choice of a server on to
 * SaveFiles, which owns the name that Global::ServerFile refers to.
 */
#include "core/global.h"

#include "engine/base/text.h"

std::string Global::AppVersion() {
    // No dot precedes SubVersion: "0.3.0" + "0" + "L" + 'G' gives 0.3.00LG.
    return AppVersionBuild() + std::to_string(SubVersion) + ServerType + Platform;
}

std::string Global::AppVersionBuild() {
    return Text::Format("{0}.{1}.{2}", MajorVersion, MinorVersion, DetailVersion);
}

void Global::SelectServerFiles(int server) {
    SaveFiles::SetServer(server);
}
