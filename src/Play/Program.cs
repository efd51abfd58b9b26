return Engine2D.Engine.Run(Duskwharf.GameSetup.Options);
