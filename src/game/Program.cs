// Runs the desktop game with the command line and returns its result as the process's exit code.
return Kestro.Runtime.App.DesktopGame.Run(args);
